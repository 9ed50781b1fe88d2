// The second copy of the save, in the cloud: writing it, and fetching it. When it is written says second_copy.h.
#include "core/cipher.h"
#include "core/result_codes.h"
#include "core/util.h"
#include "game_server/json.h"
#include "game_server/signature.h"
#include "records/hero_messages.h"
#include "request.h"
#include "state/user_data.h"
#include "state/util.h"

namespace Link {

// Without heroes if there is none; null if it can't be read.
static Ptr<_SaveFile> SaveIn(const WebReply& reply, const ServiceSettings& settings, const Text& szLoginKey) try {
    if (!reply.isSuccess()) return nullptr;
    auto szSave = TextIn(reply.res, "userdata");
    if (szSave.empty()) return ReadSave("{}");
    auto save = ReadSave(SaveCipher(settings, szLoginKey).FromText(szSave));
    save->nLastUpdateServerEpoch = NumberIn(reply.res, "lastupdateepoch");
    return save;
} catch (const std::exception&) { return nullptr; }

bool Request::IsCopyLost() const { return settings.bHasNewHome && SaveFile().nLastUpdateServerEpoch > 0; }

Text Request::ClosedHome() const { return settings.bIsHomeClosed ? settings.homeFolder : Text(); }

void Request::ReqVDLAutoSaveSetting(bool bIsOn) {
    my.configSaveData->bIsAutoSave = bIsOn;
    LocalSave();
}

void Request::ReqVDLSaveUserData(bool bIsAuto) {
    if (!bIsAuto) return WriteCopy(false, std::nullopt);
    if (!(my.IsAutoSave() && IsOnline())) return;
    if (!m_copy.IsOurs()) return LookAtCopy(true, SaveFile().szUpload);
    WriteCopy(true, SaveFile().nLastUpdateServerEpoch);
}
void Request::ReqVDLSaveOver(int64_t nTheCopyEpoch) { WriteCopy(false, nTheCopyEpoch); }

void Request::AnswerSave(ERRCODE nCode, bool bIsAuto) {
    Answer<SM_VD_Req_SaveUserDataToServer>(nCode, [&](auto& msg) {
        msg.saveFileData = my._saveFileData;
        msg.bIsAutoSave = bIsAuto;
    });
}

void Request::WriteCopy(bool bIsAuto, std::optional<int64_t> nKnown) {
    if (SaveFile().szUpload.empty()) SaveFile().szUpload = cipher::Hex(cipher::Random(8));
    if (!SaveDataWrite()) return bIsAuto ? void() : AnswerSave(ERRCODE::FAIL, false);
    auto body = record::Fields{{"userdata", m_cipher->ToText(record::ToJson(SaveFile()))}};
    if (nKnown) body.emplace_back("known", *nKnown);
    web.Put(
        "gamedata/" + web::Escape(my._id()), {}, body,
        [=, this, account = my._id(), save = my._saveFileData, szUpload = SaveFile().szUpload](const WebReply& reply) {
            if (save != my._saveFileData) return;                               // he has fetched another
            if (account != my._id()) return AnswerSave(ERRCODE::FAIL, bIsAuto); // the new one has no copy yet
            if (reply.ret == "fail_known") {
                const int64_t nOurs = SaveFile().nLastUpdateServerEpoch;
                if (m_copy.IsOurs() && nOurs != nKnown) return WriteCopy(bIsAuto, nOurs); // ours was faster
                m_copy.OnRefused();
                return LookAtCopy(bIsAuto, szUpload);
            }
            if (!reply.isSuccess()) return AnswerSave(ERRCODE::FAIL, bIsAuto);
            SaveFile().nLastUpdateServerEpoch = NumberIn(reply.res, "lastupdateepoch", K7DAzi::Util::NowEpoch());
            SaveFile().szUpload = nullptr;
            if (!m_copy.IsOurs()) {
                m_copy.OnOurs();
                LocalSave();
            }
            AnswerSave(ERRCODE::SUCCESS, bIsAuto);
        });
}

// Writes one if it is ours, or if there is none. Else the player is asked: once, or whenever he saves by hand.
void Request::LookAtCopy(bool bIsAuto, const Text& szUpload) {
    auto read = [=, this, account = my._id(), szLoginKey = my.pcinfo->szLoginKey,
                 settings = settings](const WebReply& reply) {
        auto save = SaveIn(reply, settings, szLoginKey);
        const bool bIsOurs =
            TextIn(reply.res, "userdata").empty() || (save && !szUpload.empty() && save->szUpload == szUpload);
        return [=, this, bIsReadable = bool(save), bIsAnswered = reply.isSuccess(),
                nEpoch = NumberIn(reply.res, "lastupdateepoch")] {
            if (!bIsAnswered || account != my._id()) return bIsAuto ? void() : AnswerSave(ERRCODE::FAIL, false);
            if (m_copy.IsOurs())
                return bIsAuto ? void() : WriteCopy(false, SaveFile().nLastUpdateServerEpoch); // by now
            if (bIsOurs) {
                m_copy.OnOurs();
                SaveFile().nLastUpdateServerEpoch = nEpoch;
                return WriteCopy(bIsAuto, nEpoch);
            }
            if (m_copy.OnAnotherFound() || !bIsAuto)
                AnswerSave(bIsReadable ? ERRCODE::ACCOUNTLINK_FAIL_BEFORE_PILOT : ERRCODE::ACCOUNTLINK_FAIL, bIsAuto);
        };
    };
    web.GetAndRead("gamedata/" + web::Escape(my._id()), {}, read);
}

// A save takes its time to read, so that happens beside the game.
void Request::ReqVDLLoadUserDataFromServer(const Text& strTheAppName, const Text& strTheChannelName,
                                           const Text& strTheLoginKey, bool bIsLoginStep) {
    auto login = Make<_PCInfo>();
    login->szAppName = strTheAppName;
    login->szChannelName = strTheChannelName;
    login->szLoginKey = strTheLoginKey;
    login->_id = std::string(strTheChannelName) + strTheAppName + strTheLoginKey;
    auto read = [=, this, account = my._id(), settings = settings](const WebReply& reply) {
        auto save = SaveIn(reply, settings, login->szLoginKey);
        if (save) SetLogin(*save, *login);
        return [=, this] {
            if (account != my._id()) return; // the player has linked another one meanwhile, which is asked again
            auto answer = [&](auto& msg) { msg.saveFileData = save; };
            auto result = save ? ERRCODE::SUCCESS : ERRCODE::FAIL;
            if (bIsLoginStep)
                Answer<SM_VD_Req_LoadUserDataInLoginStep>(result, answer);
            else
                Answer<SM_VD_Req_LoadUserData>(result, answer);
        };
    };
    web.GetAndRead("gamedata/" + web::Escape(login->_id), {}, read);
}

// From now on only that save counts. There is no hero until the player chooses one, so what the present one still does is
// not written over it.
ERRCODE Request::ReqVDLApplyUserDataFromServer(const Ptr<_VDL_SaveFileData>& theirs) {
    auto save = Cast<_SaveFile>(theirs);
    if (!save) return ERRCODE::FAIL;
    for (auto& receipt : SaveFile().receiptz) { // paid is paid; if its hero is not in that save, the next one gets it
        auto isItsHero = [&](auto& slot) { return NumberOf(*slot->pcinfo, *save) == receipt->nPilotIdx; };
        if (std::ranges::none_of(save->saveSlotz, isItsHero)) receipt->nPilotIdx = 0;
        save->receiptz.push_back(receipt);
    }
    save->szUpload = nullptr; // what goes there next is ours
    m_copy.OnOurs();
    for (auto& szAccount : SaveFile().szFormerAccountz) save->szFormerAccountz.push_back(szAccount);
    my._saveFileData = save;
    my.bIsLogin = false;
    return WriteSave() ? ERRCODE::SUCCESS : ERRCODE::FAIL;
}
}
