// Signing in, heroes, and the save: on this device, and in the cloud.
#include "core/util.h"
#include "game_server/json.h"
#include "game_server/signature.h"
#include "records/account_messages.h"
#include "records/hero_messages.h"
#include "request.h"
#include "state/util.h"
#include "tables/enums.h"

namespace Link {

// -- The save on the device

void Request::LocalSave() {
    m_bSaveWaits = true;
    if (m_saveTimer.isExpire()) SaveDataWrite();
}

bool Request::SaveDataWrite() { return !m_bSaveBlocked && my.bIsLogin && WriteSave(); }

bool Request::WriteSave() {
    if (!m_cipher) return false;
    m_saveTimer.Set(settings.saveSeconds * int64_t{1000});
    try {
        my.TryGetSaveData();
        SaveFile().nSaveEpoch = K7DAzi::Util::NowEpoch();
        evt.OnLocalSave(my.pcinfo->szLoginKey, m_cipher->Encipher(record::ToJson(SaveFile())));
        m_bSaveWaits = false;
        return true;
    } catch (const std::exception& e) {
        m_bSaveWaits = true; // again, when it is time for the next one
        evt.OnException(e);
        return false;
    }
}

// Throws record::Error.
static Ptr<_SaveFile> ReadSave(ByteView json) {
    auto save = record::FromJson<_SaveFile>(json.text());
    if (save->saveSlotz.isNull()) save->saveSlotz.clear();
    EraseIf(save->saveSlotz, [](auto& slot) { return !slot || !slot->pcinfo; });
    EraseIf(save->receiptz, [](auto& receipt) { return !receipt; });
    EraseIf(save->openedMailz, [](auto& mail) { return !mail; });
    return save;
}

// The heroes in a save don't know how the player signed in. They get the login that opened it.
static void SetLogin(const _VDL_SaveFileData& save, const _PCInfo& login) {
    for (auto& slot : save.saveSlotz) {
        slot->pcinfo->szAppName = login.szAppName;
        slot->pcinfo->szChannelName = login.szChannelName;
        slot->pcinfo->szLoginKey = login.szLoginKey;
        slot->pcinfo->_id = login._id;
    }
}

ERRCODE Request::ReqVDLSaveDataLoad(const Text& strTheAppName, const Text& strTheChannelName,
                                    const Text& strTheLoginKey, const Bytes& image, Ptr<_VDL_SaveFileData>& OutSave) {
    // What the stores have reported before anybody signed in is for this player.
    auto early = my._id().empty() ? SaveFile().receiptz : List<Ptr<_Receipt>>();
    auto login = my.pcinfo = Make<_PCInfo>();
    login->dicEquipped = Make<_EquippedItem>();
    login->szAppName = strTheAppName;
    login->szChannelName = strTheChannelName;
    login->szLoginKey = strTheLoginKey;
    login->_id = my._id();
    my.bIsLogin = m_bSaveBlocked = false;
    web.SetAccount(login->_id);
    m_cipher.emplace(settings, strTheLoginKey);
    if (IsOnline()) ReqVDLSync();

    auto result = ERRCODE::SUCCESS;
    auto save = Make<_SaveFile>();
    save->saveSlotz.clear();
    try {
        if (!image.empty()) {
            auto read = ReadSave(m_cipher->Decipher(image));
            for (auto& slot : read->saveSlotz)
                if (!slot->pcinfo->_id.ends_with(strTheLoginKey))
                    throw std::runtime_error("this save belongs to another login");
            save = read;
        }
    } catch (const std::exception& e) {
        evt.OnException(e);
        evt.OnSaveRefused(strTheLoginKey, image);
        result = ERRCODE::FAIL;
    }
    for (auto& receipt : early) save->receiptz.push_back(receipt);
    SetLogin(*save, *login);
    OutSave = my._saveFileData = save;
    return result;
}

// -- Heroes

void Request::OnLogin() {
    m_bSaveBlocked = false;
    evt.OnLoginDone(ERRCODE::SUCCESS, my.pcinfo);
    ReqVDLGetPilotIdx();
    CheckLazyReqReceipt();
}

ERRCODE Request::ReqVDLSelectCharacter(const Ptr<_VDL_SaveData>& hero) {
    if (!my.ApplySaveData(hero)) return ERRCODE::FAIL;
    OnLogin();
    Answer<SM_K7_Login>(ERRCODE::SUCCESS, [&](auto& msg) { msg.PCInfo = my.pcinfo; });
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLMakeCharacter(const Text& szTheNickName, int32_t nTheCharacterIdx) {
    auto result = my.MakeNewLocalCharacter(szTheNickName, nTheCharacterIdx);
    if (result != ERRCODE::SUCCESS) return result;
    evt.OnPilotMakeDone(result, my.pcinfo);
    OnLogin();
    Answer<SM_K7_CreateUserInfo>(result, [&](auto& msg) { msg.PCInfo = my.pcinfo; });
    SaveDataWrite();
    return result;
}

// A hero keeps its number as long as it fights: the room knows it by that. The next login asks again.
void Request::ReqVDLGetPilotIdx() {
    if (my.nPilotIdx() > 0 || !IsOnline() || !blocker.Set("ReqVDLGetPilotIdx", 10'000)) return;
    web.Get("pilot/uid", {}, [this, pc = my.pcinfo](const WebReply& reply) {
        blocker.Release("ReqVDLGetPilotIdx");
        auto nPilotIdx = reply.isSuccess() ? NumberIn(reply.res, "useridx") : 0;
        if (nPilotIdx < 1 || pc != my.pcinfo || host.GetMissionRoom()) return;
        pc->nPilotIdx = nPilotIdx;
        pc->nRegEpoch = NumberIn(reply.res, "regepoch", pc->nRegEpoch);
        my.RefreshMissionPCInfo();
        SaveDataWrite();
        CheckLazyReqReceipt();
    });
}

ERRCODE Request::ReqNickNameChange(const Text& szTheNickName) {
    using namespace K7DAzi::Util;
    if (!my.GetItemCnt(Int(InfozLib::ITEMIDX::NICKNAME_CHANGE))) return ERRCODE::NICKCHANGE_FAIL_NOITEM;
    if (!CheckNickNameLength(szTheNickName) || !CheckProhibitionName(szTheNickName))
        return ERRCODE::NICKCHANGE_FAIL_NICKNAME_LEN;
    my.UseItemCntByInfoIdx(Int(InfozLib::ITEMIDX::NICKNAME_CHANGE), 1);
    my.pcinfo->szNickName = std::string(Trim(szTheNickName));
    my.RefreshMissionPCInfo();
    my.Report();
    return ERRCODE::SUCCESS;
}

// Only the new login opens the save from now on, so the link stands or falls with the file: also before a hero is chosen.
ERRCODE Request::ReqAccountLink(const Text& strTheChannelName, const Text& strTheAppName, const Text& strTheLoginKey) {
    if (!m_cipher) return ERRCODE::FAIL;
    auto& pc = *my.pcinfo;
    auto signIn = [&](const Text& szChannelName, const Text& szAppName, const Text& szLoginKey) {
        pc.szChannelName = szChannelName;
        pc.szAppName = szAppName;
        pc.szLoginKey = szLoginKey;
        pc._id = my._id();
        SetLogin(SaveFile(), pc);
        m_cipher.emplace(settings, szLoginKey);
    };
    auto former = my._id();
    auto before = std::tuple(pc.szChannelName, pc.szAppName, pc.szLoginKey);
    signIn(strTheChannelName, strTheAppName, strTheLoginKey);
    bool bWasHeld = SaveFile().bIsUploadHeld;
    SaveFile().bIsUploadHeld = bWasHeld || my._id() != former;
    if (!WriteSave()) {
        std::apply(signIn, before);
        SaveFile().bIsUploadHeld = bWasHeld;
        return ERRCODE::FAIL;
    }
    web.SetAccount(pc._id);
    web.Put("pilot/uid", {}, record::Fields{{"former", former}}, [](const WebReply&) {}); // heroes keep their numbers
    return ERRCODE::SUCCESS;
}

// -- The save in the cloud

void Request::ReqVDLAutoSaveSetting(bool bIsOn) {
    my.configSaveData->bIsAutoSave = bIsOn;
    LocalSave();
}

void Request::ReqVDLSaveUserData(bool bIsAuto) {
    if (bIsAuto && !(my.IsAutoSave() && IsOnline())) return;
    if (bIsAuto && SaveFile().bIsUploadHeld) return UploadIfCloudIsEmpty();
    if (!SaveDataWrite()) return;
    auto body = record::Fields{{"userdata", m_cipher->ToText(record::ToJson(SaveFile()))}};
    web.Put("gamedata/" + web::Escape(my._id()), {}, body,
            [this, bIsAuto, account = my._id(), save = my._saveFileData](const WebReply& reply) {
                if (reply.isSuccess()) {
                    save->nLastUpdateServerEpoch = NumberIn(reply.res, "lastupdateepoch", K7DAzi::Util::NowEpoch());
                    if (save == my._saveFileData && account == my._id()
                        && std::exchange(SaveFile().bIsUploadHeld, false))
                        LocalSave();
                }
                Answer<SM_VD_Req_SaveUserDataToServer>(reply.isSuccess() ? ERRCODE::SUCCESS : ERRCODE::FAIL,
                                                       [&](auto& msg) {
                                                           msg.saveFileData = save;
                                                           msg.bIsAutoSave = bIsAuto;
                                                       });
            });
}

// A linked account may have heroes of its own in the cloud. Then only the player decides, by saving or by loading.
void Request::UploadIfCloudIsEmpty() {
    web.Get("gamedata/" + web::Escape(my._id()), {}, [this, account = my._id()](const WebReply& reply) {
        if (!reply.isSuccess() || account != my._id() || !TextIn(reply.res, "userdata").empty()) return;
        SaveFile().bIsUploadHeld = false;
        ReqVDLSaveUserData(true);
    });
}

// A save takes its time to read, so that happens beside the game.
void Request::ReqVDLLoadUserDataFromServer(const Text& strTheAppName, const Text& strTheChannelName,
                                           const Text& strTheLoginKey, bool bIsLoginStep) {
    auto login = Make<_PCInfo>();
    login->szAppName = strTheAppName;
    login->szChannelName = strTheChannelName;
    login->szLoginKey = strTheLoginKey;
    login->_id = std::string(strTheChannelName) + strTheAppName + strTheLoginKey;
    web.GetAndRead("gamedata/" + web::Escape(login->_id), {}, [=, this, settings = settings](const WebReply& reply) {
        auto save = reply.isSuccess() ? ReadSave("{}") : nullptr;
        if (auto szSave = TextIn(reply.res, "userdata"); save && !szSave.empty()) try {
                save = ReadSave(SaveCipher(settings, login->szLoginKey).FromText(szSave));
                save->nLastUpdateServerEpoch = NumberIn(reply.res, "lastupdateepoch");
                SetLogin(*save, *login);
            } catch (const std::exception&) { save = nullptr; }
        return [=, this] {
            auto answer = [&](auto& msg) { msg.saveFileData = save; };
            auto result = save ? ERRCODE::SUCCESS : ERRCODE::FAIL;
            if (bIsLoginStep)
                Answer<SM_VD_Req_LoadUserDataInLoginStep>(result, answer);
            else
                Answer<SM_VD_Req_LoadUserData>(result, answer);
        };
    });
}

// From now on only that save counts: what the present hero does must not overwrite it.
ERRCODE Request::ReqVDLApplyUserDataFromServer(const Ptr<_VDL_SaveFileData>& theirs) {
    auto save = Cast<_SaveFile>(theirs);
    if (!save) return ERRCODE::FAIL;
    for (auto& receipt : SaveFile().receiptz) save->receiptz.push_back(receipt); // paid is paid
    save->bIsUploadHeld = false;
    my._saveFileData = save;
    my.bIsLogin = false;
    m_bSaveBlocked = true;
    return WriteSave() ? ERRCODE::SUCCESS : ERRCODE::FAIL;
}
}
