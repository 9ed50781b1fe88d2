// Signing in, heroes, and the save.
#include "core/util.h"
#include "records/account_messages.h"
#include "request.h"
#include "state/util.h"
#include "tables/enums.h"

namespace Link {

// -- The save on the device

void Request::LocalSave() {
    m_bSaveWaits = true;
    if (m_saveTimer.isExpire()) SaveDataWrite();
}

void Request::SaveDataWrite() {
    if (m_bSaveBlocked || !m_cipher || !my.bIsLogin) return;
    m_bSaveWaits = false;
    m_saveTimer.Set(settings.saveSeconds * int64_t{1000});
    try {
        evt.OnLocalSave(my.pcinfo->szLoginKey, m_cipher->Encipher(record::ToJson(*my.TryGetSaveData())));
    } catch (const std::exception& e) {
        m_bSaveWaits = true; // again, when it is time for the next one
        evt.OnException(e);
    }
}

// Saves don't hold the login. The heroes in one get that which opened it.
void Request::SetLogin(_PCInfo& pc) const {
    pc.szAppName = my.pcinfo->szAppName;
    pc.szChannelName = my.pcinfo->szChannelName;
    pc.szLoginKey = my.pcinfo->szLoginKey;
    pc._id = my._id();
}

Ptr<_VDL_SaveFileData> Request::ReadSave(ByteView json) const {
    auto save = record::FromJson<_VDL_SaveFileData>(json.text());
    if (save->saveSlotz.isNull()) save->saveSlotz.clear();
    EraseIf(save->saveSlotz, [](auto& slot) { return !slot || !slot->pcinfo; });
    return save;
}

ERRCODE Request::ReqVDLSaveDataLoad(const Text& strTheAppName, const Text& strTheChannelName,
                                    const Text& strTheLoginKey, const Bytes& image, Ptr<_VDL_SaveFileData>& OutSave) {
    my.pcinfo = Make<_PCInfo>(*my.pcinfo); // the former hero keeps the former login
    my.pcinfo->szAppName = strTheAppName;
    my.pcinfo->szChannelName = strTheChannelName;
    my.pcinfo->szLoginKey = strTheLoginKey;
    my.bIsLogin = false;
    web.SetAccount(my._id());
    m_cipher.emplace(settings, strTheLoginKey);
    m_bSaveBlocked = false;

    auto result = ERRCODE::SUCCESS;
    OutSave = ReadSave("{}");
    try {
        if (!image.empty()) {
            auto save = ReadSave(m_cipher->Decipher(image));
            for (auto& slot : save->saveSlotz)
                if (!slot->pcinfo->_id.ends_with(strTheLoginKey))
                    throw std::runtime_error("this save belongs to another login");
            OutSave = save;
        }
    } catch (const std::exception& e) {
        evt.OnException(e);
        evt.OnSaveRefused(strTheLoginKey, image);
        result = ERRCODE::FAIL;
    }
    for (auto& slot : OutSave->saveSlotz) SetLogin(*slot->pcinfo);
    my._saveFileData = OutSave;
    return result;
}

void Request::ReqVDLAutoSaveSetting(bool bIsOn) { my.configSaveData->bIsAutoSave = bIsOn; }

// -- Heroes

ERRCODE Request::ReqVDLSelectCharacter(const Ptr<_VDL_SaveData>& hero) {
    if (!my.ApplySaveData(hero)) return ERRCODE::FAIL;
    m_bSaveBlocked = false;
    evt.OnLoginDone(ERRCODE::SUCCESS, my.pcinfo);
    Answer<SM_K7_Login>(ERRCODE::SUCCESS, [&](auto& msg) { msg.PCInfo = my.pcinfo; });
    ReqVDLGetPilotIdx();
    m_saveTimer.Set(settings.saveSeconds * int64_t{1000});
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLMakeCharacter(const Text& szTheNickName, int32_t nTheCharacterIdx) {
    auto result = my.MakeNewLocalCharacter(szTheNickName, nTheCharacterIdx);
    if (result != ERRCODE::SUCCESS) return result;
    m_bSaveBlocked = false;
    evt.OnPilotMakeDone(result, my.pcinfo);
    evt.OnLoginDone(result, my.pcinfo);
    Answer<SM_K7_CreateUserInfo>(result, [&](auto& msg) { msg.PCInfo = my.pcinfo; });
    LocalSave();
    return result;
}

// A hero keeps its number as long as it fights: the room knows it by that.
void Request::ReqVDLGetPilotIdx() {
    if (my.nPilotIdx() > 0) return;
    web.Get("pilot/uid", {}, [this, pc = my.pcinfo](const WebReply& reply) {
        auto* nPilotIdx = reply.res.Find("useridx");
        auto* nRegEpoch = reply.res.Find("regepoch");
        if (!reply.isSuccess() || !nPilotIdx || !nPilotIdx->as<int64_t>() || host.GetMissionRoom()) return;
        pc->nPilotIdx = *nPilotIdx->as<int64_t>();
        if (nRegEpoch && nRegEpoch->as<int64_t>()) pc->nRegEpoch = *nRegEpoch->as<int64_t>();
        my.RefreshMissionPCInfo();
        LocalSave();
    });
}

ERRCODE Request::ReqNickNameChange(const Text& szTheNickName) {
    using namespace K7DAzi::Util;
    if (!my.GetItemCnt(Int(InfozLib::ITEMIDX::NICKNAME_CHANGE))) return ERRCODE::NICKCHANGE_FAIL_NOITEM;
    if (!CheckNickNameLength(szTheNickName) || !CheckProhibitionName(szTheNickName))
        return ERRCODE::NICKCHANGE_FAIL_NICKNAME_LEN;
    my.UseItemCntByInfoIdx(Int(InfozLib::ITEMIDX::NICKNAME_CHANGE), 1);
    my.pcinfo->szNickName = szTheNickName;
    my.Report();
    return ERRCODE::SUCCESS;
}
}
