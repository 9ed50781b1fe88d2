// Gifts: for stages, for staying, from live events, by mail and by coupon.
#include "core/cipher.h"
#include "core/result_codes.h"
#include "game_server/json.h"
#include "records/account_messages.h"
#include "records/event_messages.h"
#include "records/notices.h"
#include "request.h"
#include "state/lanterns.h"
#include "state/older_user_data.h"
#include "state/system_open.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/enums.h"
#include "texts/contents.h"
#include "texts/hud.h"

namespace Link {
using InfozLib::ITEMIDX;

// 2,592,000 seconds, which fits an int32_t. It is the lifetime of the mails made here and, counted
// from its registration date, of a mail from the web.
static constexpr int32_t kMonthSec = 30 * 86400;

// -- For reaching a stage

ERRCODE Request::ReqVDLSystemOpenRewardRecv() {
    SystemOpenRewardData next;
    if (!K7DAzi::Util::TryGetNextSystemOpenReward(next) || !next.bIsRewardAble()) return ERRCODE::FAIL;
    // The stage is noted inside the callback, so PayOut decides when the claim counts.
    return PayOut(next.rewardz(), [&] { my.pcinfo->nSystemOpenRewardRecv = next.nOpenStage(); });
}
// Visit 0 means there is nothing to collect. With a full inventory the gift is sent as mail and
// the visit is marked here, so FAIL_INVENTORYFULL still goes back to the caller although the gift
// is waiting in the post box.
ERRCODE Request::ReqVDLGoddessShoutRewardRecv() {
    const int32_t nVisit = K7DAzi::Util::GetLamplighterVisit();
    if (!nVisit) return ERRCODE::FAIL_ALREADY;
    auto gift = K7DAzi::Util::GetGoddessShoutSystemOpenData();
    auto result = gift.ReqRewardRecv([&] { K7DAzi::Util::SetLamplighterVisited(nVisit); });
    if (result == ERRCODE::FAIL_INVENTORYFULL) { // she does not come back with it
        data.postBox.MakePostBox(Say::LightAtWindow, gift.rewardz(), kMonthSec, Say::FromHerPockets);
        K7DAzi::Util::SetLamplighterVisited(nVisit);
        LocalSave();
    }
    return result;
}

void Request::ReqUINotiChecked(VDL_UINOTI_POS nThePos) {
    if (nThePos == VDL_UINOTI_POS::VIP_LEVELUP) my.notiFlagData->bIsVIPNoti = false;
}

// The message takes its date from pcinfo and not from the argument, so the setter has to run
// first.
void Request::ReqEventPopupDailyClose(bool bIsClose) {
    my.SetEventPopupDailyClose(bIsClose);
    Send<CM_K7_Req_EventPopupDailyClose>([&](auto& msg) { msg.nYYMMDD = my.pcinfo->nEventPopupDailyClose; });
    LocalSave();
}

// -- For staying in the game, by the hour

void Request::ReqAliveCheck(float fTheTick) {
    static constexpr int32_t kTitle = Say::ForStayingWithUs, kMemo = Say::KeptLampCompany;
    bool bIsFuelDue = my.older->GetRemainFuelChargeTimes() > 0; // a server adds it when it hears from the game
    // Two limits work side by side. Normally one message goes out per 30 seconds; while fuel is
    // due, the second key also lets one through every 5 seconds. The second key is tried only when
    // the first is blocked: a send at 0 s sets the long block, and a call at 1 s with fuel due
    // still sends and starts the short one.
    if (blocker.Set("ReqAliveCheck", 30'000) || (bIsFuelDue && blocker.Set("ReqAliveCheck_Fuel", 5000)))
        Send<CM_K7_Req_AliveCheck>([&](auto& msg) { msg.fTick = fTheTick; });

    // Only a negative remainder means that a gift is due; 0 still waits. One call gives at most
    // one gift, and the index is raised before the save so that both are kept together.
    if (my.GetNextStayConnectRewardRemainSec() >= 0) return;
    data.postBox.MakePostBox(kTitle,
                             {Make<_EventRewardInfo>(POST_TYPE::GHEM, Int(ITEMIDX::GHEM), 3000),
                              Make<_EventRewardInfo>(POST_TYPE::ITEM, Int(ITEMIDX::SLOT_UPGRADE), 5, 1, 1)},
                             kMonthSec, kMemo);
    ++my.pcinfo->nStayConnectRewardIdx;
    LocalSave();
    SendLocalSimpleNoti(SIMPLENOTI::CONNECT_STAY_REWARD_RECV);
}

// -- Live events

// Null for a kind that the game doesn't know; record::Error if something is missing.
static Ptr<_EventInfoBase> ReadEvent(const record::Node& reply) {
    // These keys are checked before the type is looked at, so an incomplete event throws even if
    // its kind is unknown. The boost values are not in the list: they fall back to 1, which
    // changes nothing as a factor.
    for (auto key : {"nEvtIdx", "nEvtType", "nTitleStringIdx", "nOrder", "nEvtState", "StartDT", "EndDT",
                     "szWeekFilterz", "szBannerSubUrlz", "szMainSubUrlz"})
        if (!reply.Find(key)) throw record::Error(std::string("an event without ") + key);
    auto number = [&](auto key) { return static_cast<int32_t>(NumberIn(reply, key)); };
    // A value held as a double is taken as it is, 1.5 as 1.5. Anything else goes through NumberIn,
    // so a whole 2 becomes 2.0 and a missing key becomes 1.
    auto fraction = [&](std::string_view key) {
        auto* value = reply.Find(key);
        auto* f = value ? value->as<double>() : nullptr;
        return f ? static_cast<float>(*f) : static_cast<float>(NumberIn(reply, key, 1));
    };

    Ptr<_EventInfoBase> event;
    auto type = EVENT_SCHEDULE_TYPE(number("nEvtType"));
    if (type == EVENT_SCHEDULE_TYPE::PATCH_NOTE) event = Make<_EventInfoBase>();
    if (type == EVENT_SCHEDULE_TYPE::BOOST) {
        auto boost = Make<_EventBoost>();
        boost->fGhem = fraction("fGhemBoost");
        boost->fExp = fraction("fExpBoost");
        boost->fDrop = 1;
        // A part that is no number becomes 1 instead of being dropped, so the later ones keep
        // their positions: "1.5,x,2" gives 1.5, 1, 2.
        for (auto& part : Split(TextIn(reply, "szDungeonRewardBoost"), ','))
            boost->fDungeonRewardz.push_back(ParseNumber<float>(part).value_or(1));
        event = boost;
    }
    if (!event) return nullptr;

    auto common = event->commonInfo = Make<_EventCommonInfo>();
    common->nEventIdx = NumberIn(reply, "nEvtIdx");
    common->nEventType = type;
    common->nTitleStringIdx = number("nTitleStringIdx");
    common->nOrder = number("nOrder");
    common->nEventState = EVENT_SCHEDULE_STATE(number("nEvtState"));
    common->nManualKey = common->nTargetNationCode = -1;
    common->szBannerImgURL = TextIn(reply, "szBannerSubUrlz");
    common->szMainImgURL = TextIn(reply, "szMainSubUrlz");
    common->eventSchedule =
        _EventSchedule::Read(TextIn(reply, "StartDT"), TextIn(reply, "EndDT"), TextIn(reply, "szWeekFilterz"));
    return event;
}

void Request::ReqEventList() {
    // True means that a request has gone out and its callback answers; false means that the last
    // one was less than a minute ago, so the answer is given at once from the events already held.
    if (!GetEventList()) Answer<SM_K7_Req_EventList>(ERRCODE::SUCCESS); // what the game has is fresh
}

bool Request::GetEventList() {
    if (!blocker.Set("GetEventList", 60'000)) return false;
    web.Get("event", {}, [this](const WebReply& reply) {
        if (!reply.isSuccess()) return;
        EventListData::Eventz eventz;
        // The try is inside the loop: a broken event is reported and skipped, and the others still
        // reach the list that Update receives.
        for (auto& node : ListIn(reply.res, "eventz")) try {
                if (auto event = ReadEvent(node)) eventz.push_back(event);
            } catch (const record::Error& e) { evt.OnException(e); }
        data.eventlistdata.Update(eventz);
        Answer<SM_K7_Req_EventList>(ERRCODE::SUCCESS);
    });
    return true;
}

// -- Mail

static RewardList ReadRewards(const record::Nodes& nodes) {
    RewardList rewardz;
    rewardz.clear();
    for (auto& node : nodes) {
        auto number = [&](auto key, int64_t missing) { return static_cast<int32_t>(NumberIn(node, key, missing)); };
        // Entries whose type comes out as NONE are left out, so the result can be empty even if
        // nodes were given. ReqCouponUse treats that as a failure.
        if (auto type = ToRewardType(number("rewardtype", -1)); type != POST_TYPE::NONE)
            rewardz.push_back(Make<_EventRewardInfo>(type, number("infoidx", 0), number("cnt", 0), number("grade", 1),
                                                     number("quality", 1)));
    }
    return rewardz;
}

static Ptr<_PostBoxInfo> ReadMail(const record::Node& row) {
    auto mail = Make<_PostBoxInfo>();
    // The mail's content is JSON text inside a field of the row, so it needs a parse of its own.
    // Title, memo and rewards come from it, but the number and the date from the row.
    auto content = record::ParseJson(TextIn(row, "szPostData"));
    mail->nPostIdx = NumberIn(row, "nUIdx");
    mail->nPostType = POST_TYPE::ITEM;
    mail->nTitleIdx = static_cast<int32_t>(NumberIn(content, "nPostTitleIdx"));
    mail->postMemoData = ReadRecord<_PostMemoData>(content.Find("postMemo"));
    mail->rewardItemz = ReadRewards(ListIn(content, "rewardz"));
    mail->nRecvUnixTime = record::ParseDateTime(TextIn(row, "RegDate")).seconds;
    mail->nExpireUnixTime = mail->nRecvUnixTime + kMonthSec;
    return mail;
}

// The latest are kept, as the date may be ahead for one start only. Else the web would offer them anew after that.
static void ForgetExpired(List<Ptr<_OpenedMail>>& openedz) {
    static constexpr int64_t kKept = 100;
    auto isOver = [nNow = K7DAzi::Util::NowEpoch()](auto& mail) { return mail->nExpireUnixTime < nNow; };
    // Signed on purpose: with 40 expired entries it is -60 and nothing goes. With 130 it is 30,
    // and the first 30 expired ones are erased. NoteOpened appends, so those at the front were
    // opened earliest. The countdown moves only for expired entries, because isOver is tested
    // first.
    auto nUnwanted = std::ranges::count_if(openedz, isOver) - kKept;
    EraseIf(openedz, [&](auto& mail) { return isOver(mail) && nUnwanted-- > 0; });
}

// The game shows what it has until the web has answered.
void Request::ReqPostBox() {
    SendLocalPostBoxData();
    // A hero without a number from the web has it below 1, and there is no mailbox to ask for. He
    // still gets the local list sent above.
    if (nHeroNumber() < 1 || !blocker.Set("CheckPostBoxDataFromServer", 5000)) return;
    web.Get("vdl/postbox/" + std::to_string(nHeroNumber()), {}, [this, nPilotIdx = nHeroNumber()](auto& reply) {
        blocker.Release("CheckPostBoxDataFromServer");
        // The reply belongs to the hero who asked. After a change of hero his mail must not land
        // in the other's box; the block is released before this, so the new hero can ask at once.
        if (nPilotIdx != nHeroNumber()) return;
        auto& openedz = SaveFile().openedMailz;
        ForgetExpired(openedz);
        for (auto& row : ListIn(reply.res, "postdata")) try {
                auto mail = ReadMail(row);
                // The list holds the opened mail of all heroes in the save, so the hero's number
                // has to match too. Without this test, a mail that the web still lists would come
                // back after it was opened.
                if (std::ranges::none_of(openedz, [&](auto& opened) {
                        return opened->nPostIdx == mail->nPostIdx && opened->nPilotIdx == nPilotIdx;
                    }))
                    data.postBox.UpdateFromServer(mail);
            } catch (const record::Error& e) { evt.OnException(e); }
        SendLocalPostBoxData();
    });
}

void Request::SendLocalPostBoxData() {
    data.postBox.CheckExpire();
    data.postBox.SetPostBoxTitle();
    Answer<SM_K7_Req_PostBox>(ERRCODE::SUCCESS, [&](auto& msg) { msg.listPostBox = data.postBox.postBoxz(); });
}

void Request::NoteOpened(const _PostBoxInfo& mail) {
    // Mail made on the device is not offered again by the web, so it needs no note.
    if (!mail.isFromServer()) return;
    auto opened = Make<_OpenedMail>();
    opened->nPilotIdx = nHeroNumber();
    opened->nPostIdx = mail.nPostIdx;
    opened->nExpireUnixTime = mail.nExpireUnixTime;
    SaveFile().openedMailz.push_back(opened);
}

void Request::ReqPostBoxOpen(int64_t nThePostIdx) {
    Ptr<_PostBoxInfo> mail;
    auto result = data.postBox.Open(nThePostIdx, mail);
    if (result == ERRCODE::SUCCESS) {
        // Noted before the save is asked for, so that the opened mail and its note are written
        // together. The mail is dereferenced only on success.
        NoteOpened(*mail);
        LocalSave();
    }
    SendLocalPilotRefresh();
    Answer<SM_K7_Req_PostBoxOpen>(result, [&](auto& msg) { msg.postBox = mail; });
    SendLocalPostBoxData();
}

void Request::ReqPostBoxOpenAll() {
    auto opened = data.postBox.OpenAll();
    for (auto& mail : opened) NoteOpened(*mail);
    LocalSave();
    SendLocalPilotRefresh();
    Answer<SM_K7_Req_PostBoxAllOpen>(ERRCODE::SUCCESS, [&](auto& msg) {
        // Read after OpenAll, so this is what is left in the box, while the other list holds what
        // was just opened.
        msg.listPostBox = data.postBox.postBoxz();
        msg.listOpenedPostBox = opened;
    });
    SendLocalPostBoxData();
}

// -- Coupons

// A code counts once, and the reward comes with the answer. Each use has a number of its own, which the save keeps
// until then: if the answer is lost, the next try has the same number and is answered in the same way.
void Request::ReqCouponUse(std::string_view szTheCode) {
    static constexpr int32_t kTitle = Say::YourCode;
    auto code = std::string(Trim(szTheCode)), hero = std::to_string(nHeroNumber());
    if (!blocker.Set("ReqCouponUse", 1000) || code.empty()) return;
    // Spaces around the code and its case don't matter here: for hero 12, " Gift1" and "GIFT1"
    // both give "12 gift1" and so share one use number.
    auto key = hero + " " + ToLower(code);
    auto& szUse = SaveFile().szCouponUsez[key];
    if (szUse.empty()) szUse = cipher::Hex(cipher::Random(8));
    auto body = record::Fields{{"coupon", code}, {"use", std::string(szUse)}};
    // Written directly, since LocalSave may wait for its timer. The number has to be in the file
    // before the request leaves, or a game that ends in between would try again with a different
    // one.
    SaveDataWrite();
    web.Put("coupon/use/" + hero, {{"code", code}}, body,
            [this, key, nPilotIdx = nHeroNumber()](const WebReply& reply) {
                blocker.Release("ReqCouponUse");
                if (nPilotIdx != nHeroNumber()) return; // who can ask again
                // Any answer that could be read settles this use, a refusal too, so a later try
                // gets a new number. The return above skips this and leaves the number for the
                // hero who asked.
                if (reply.isRead()) SaveFile().szCouponUsez.erase(key);
                auto* info = reply.res.Find("couponinfo");
                auto rewardz = info ? ReadRewards(ListIn(*info, "rewarddata")) : RewardList();
                // The two known refusals are tested first. Whatever else is no success or brings
                // no rewards is a plain failure, so SUCCESS guarantees a list that isn't empty.
                auto result = reply.ret == "fail_date"                ? ERRCODE::COUPONUSE_FAIL_TIMEOUT
                              : reply.ret == "fail_coupon_used"       ? ERRCODE::COUPONUSE_FAIL_USED
                              : !reply.isSuccess() || rewardz.empty() ? ERRCODE::COUPONUSE_FAIL
                                                                      : ERRCODE::SUCCESS;
                if (result == ERRCODE::SUCCESS) {
                    data.postBox.MakePostBox(kTitle, rewardz, kMonthSec);
                    // The gift and the removal of the use number go into the same write. If the
                    // game ends before it, the file still has the number, and the same code can be
                    // asked for again.
                    SaveDataWrite();
                }
                Answer<SM_K7_Req_CouponUse>(result);
            });
}
}
