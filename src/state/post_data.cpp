/*
 * Keeps the player's letters in two lists of the save: the open box and those laid aside as
 * expired. Letters enter through MakePostBox or UpdateFromServer, and Add keeps the box sorted by
 * time of receipt. Opening and the check for new letters first run CheckExpire, so they work on a
 * box that matches the present clock. A letter leaves the box when its rewards are paid or its
 * time is over.
 */
#include "post_data.h"
#include "core/result_codes.h"
#include "core/text.h"
#include "data.h"
#include "tables/infoz_mgr.h"
#include "tables/strings.h"
#include "texts/contents.h"
#include "user_data.h"
#include "util.h"

namespace Link {
using namespace InfozLib;

PostDataMgr& PostDataMgr::Instance() { return _::data->postBox; }

// One start with the date ahead must not cost letters. So they go when there are too many, not when it is late.
void PostDataMgr::CheckExpire() {
    static constexpr size_t kKept = 100;
    // The time is read once, so one pass judges all letters by the same moment. A letter whose
    // expiry equals that moment is still good.
    auto isOver = [nNow = K7DAzi::Util::NowEpoch()](auto& post) {
        return !post->isUnlimitPost() && post->nExpireUnixTime < nNow;
    };
    auto& expiredz = postSaveData->expiredz;
    // Letters valid again are gathered before the next step removes them from expiredz; otherwise
    // they would be lost.
    std::vector<Ptr<_PostBoxInfo>> back;
    for (auto& post : expiredz)
        if (!isOver(post)) back.push_back(post);
    EraseIf(expiredz, std::not_fn(isOver));
    for (auto& post : postBoxz())
        if (isOver(post)) expiredz.push_back(post);
    EraseIf(postBoxz(), isOver);
    for (auto& post : back) Add(post);
    // The newest laid aside stand at the end, so the front goes first: of 103 letters, the first 3
    // are dropped.
    if (expiredz.size() > kKept) expiredz.erase(expiredz.begin(), expiredz.end() - kKept);
}

void PostDataMgr::SetPostBoxTitle() {
    for (auto& post : postBoxz())
        if (auto* title = post->nTitleIdx > 0 ? Infoz<StringInfo>(post->nTitleIdx) : nullptr) {
            post->szTitleMsg = title->szString_KOR;
            post->szMemo = ConvertPostMemoData(post->postMemoData);
        }
}

// The text of the last blow knows its world boss by number, as the web services speak no language.
static List<Text> ParamsOf(const _PostMemoData& memo) {
    static constexpr int32_t kLastBlow = Say::StruckLastBlowAt;
    // A copy, so the boss's name replaces the number only in the shown text and the saved letter
    // keeps the number.
    auto paramz = memo.memoParamz;
    if (memo.nPostMemoIdx == kLastBlow && paramz.size() == 2)
        if (auto boss = _::mydata->GetWorldBossData().GetBossNpc(ParseNumber<int32_t>(paramz[1]).value_or(-1)))
            paramz[1] = boss->szName();
    return paramz;
}

std::string PostDataMgr::ConvertPostMemoData(const Ptr<_PostMemoData>& memo) {
    if (!memo) return "";
    std::string szMemo;
    auto paramz = ParamsOf(*memo);
    std::string_view rest = LangString(memo->nPostMemoIdx);
    // For "{0} hit {1}" with the parameters "A" and "{0}" the result is "A hit {0}": inserted text
    // is not scanned again. A brace without a valid number in range is copied as it stands,
    // character by character.
    while (!rest.empty()) { // in one pass: a parameter may have braces of its own
        auto nEnd = rest[0] == '{' ? rest.find('}') : std::string_view::npos;
        auto n = nEnd != std::string_view::npos ? ParseNumber<int32_t>(rest.substr(1, nEnd - 1)) : std::nullopt;
        bool bFills = n && *n >= 0 && size_t(*n) < paramz.size();
        szMemo += bFills ? std::string_view(paramz[size_t(*n)]) : rest.substr(0, 1);
        rest.remove_prefix(bFills ? nEnd + 1 : 1);
    }
    return szMemo;
}

void PostDataMgr::Add(Ptr<_PostBoxInfo> post) {
    auto& postz = postBoxz();
    postz.push_back(std::move(post));
    // The sort is stable, so letters received in the same second keep the order in which they were
    // added.
    std::stable_sort(postz.begin(), postz.end(), [](auto& a, auto& b) { return a->nRecvUnixTime < b->nRecvUnixTime; });
}

void PostDataMgr::UpdateFromServer(const Ptr<_PostBoxInfo>& post) {
    // The expired list is searched too, or a letter laid aside would come back when the server
    // sends it again.
    for (auto* postz : {&postBoxz(), &postSaveData->expiredz})
        for (auto& known : *postz)
            if (known->nPostIdx == post->nPostIdx) return;
    Add(post);
}

void PostDataMgr::MakePostBox(int32_t nTheTitleIdx, RewardList TheRewardz, int32_t nTheExpireSec,
                              int32_t nTheMemoStringIdx, List<Text> TheMemoParamz) {
    auto post = Make<_PostBoxInfo>();
    post->nPostIdx = _::mydata->MakePostUniqIdx();
    post->nPostType = POST_TYPE::ITEM;
    post->nTitleIdx = nTheTitleIdx;
    post->nRecvUnixTime = K7DAzi::Util::NowEpoch();
    post->nExpireUnixTime = post->nRecvUnixTime + nTheExpireSec;
    post->rewardItemz = std::move(TheRewardz);
    post->postMemoData = Make<_PostMemoData>();
    post->postMemoData->nPostMemoIdx = nTheMemoStringIdx;
    // With -1 there is no memo text to fill, so parameters passed along are dropped.
    if (nTheMemoStringIdx != -1) post->postMemoData->memoParamz = std::move(TheMemoParamz);
    Add(post);
}

// The rewards are paid before the letter is marked and removed, so with a full inventory it stays
// new and can be opened later. OutPostBoxInfo is null only if no such letter is in the box; on the
// later failures it still points to the letter.
ERRCODE PostDataMgr::Open(int64_t nThePostIdx, Ptr<_PostBoxInfo>& OutPostBoxInfo) {
    CheckExpire();
    OutPostBoxInfo = nullptr;
    for (auto& post : postBoxz())
        if (post->nPostIdx == nThePostIdx) {
            OutPostBoxInfo = post;
            break;
        }
    if (!OutPostBoxInfo) return ERRCODE::POSTBOX_OPEN_FAIL;
    auto& post = *OutPostBoxInfo;
    if (!post.isNew()) return ERRCODE::POSTBOX_OPEN_FAIL_ALREADY;
    if (!post.rewardItemz.empty()) {
        auto result = _::mydata->AddEventRewardz(post.rewardItemz, true);
        if (result == ERRCODE::FAIL_INVENTORYFULL) return result;
        if (result != ERRCODE::SUCCESS) return ERRCODE::POSTBOX_OPEN_FAIL;
    }
    post.nState = POST_STATE::READ;
    EraseIf(postBoxz(), [&](auto& p) { return p->nPostIdx == nThePostIdx; });
    return ERRCODE::SUCCESS;
}

// A letter that can't be paid stays in the box and the loop goes on, so a later one may still
// succeed. Letters without rewards are left for Open.
List<Ptr<_PostBoxInfo>> PostDataMgr::OpenAll() {
    CheckExpire();
    List<Ptr<_PostBoxInfo>> opened;
    opened.clear();
    for (auto& post : postBoxz())
        if (post->isNew() && !post->rewardItemz.empty()
            && _::mydata->AddEventRewardz(post->rewardItemz, true) == ERRCODE::SUCCESS) {
            post->nState = POST_STATE::READ;
            opened.push_back(post);
        }
    // Removal waits until the loop is done, as erasing inside it would upset the iteration.
    EraseIf(postBoxz(), [](auto& post) { return !post->isNew(); });
    return opened;
}

bool PostDataMgr::IsNoti() {
    // This may move letters between the lists, so even asking for the mark can change the save
    // data.
    CheckExpire();
    return std::any_of(postBoxz().begin(), postBoxz().end(), [](auto& post) { return post->isNew(); });
}
}
