// Signing in, heroes, and the save on this device.
#include "battle_rules/linker.h"
#include "core/result_codes.h"
#include "core/util.h"
#include "game_server/json.h"
#include "records/account_messages.h"
#include "request.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/enums.h"

namespace Link {

_SaveFile& Request::SaveFile() const { return static_cast<_SaveFile&>(*my._saveFileData); }

// -- The save on the device

void Request::LocalSave() {
    m_bSaveWaits = true;
    if (m_saveTimer.isExpire()) SaveDataWrite();
}

bool Request::SaveDataWrite() {
    if (!my.bIsLogin || !m_cipher) return false;
    const bool bFailedBefore = m_bSaveFails;
    m_bSaveFails = !WriteSave();
    if (m_bSaveFails && !bFailedBefore) evt.OnSaveFailed();
    return !m_bSaveFails;
}

bool Request::IsSaveFailing() const { return m_bSaveFails && my.bIsLogin; }

static int64_t ZoneHere() { return Clock::ZoneSec(Clock::Utc().seconds); }

bool Request::WriteSave() {
    if (!m_cipher) return false;
    m_saveTimer.Set(settings.saveSeconds * int64_t{1000});
    try {
        my.TryGetSaveData();
        SaveFile().nSaveEpoch = K7DAzi::Util::NowEpoch();
        SaveFile().bIsUniversal = true;
        SaveFile().nServerZone = Clock::Server().zone + ZoneHere();
        SaveFile().bIsZoneUniversal = true;
        SaveFile().bIsUploadHeld = !m_copy.IsOurs();
        evt.OnLocalSave(my.pcinfo->szLoginKey, m_cipher->Encipher(record::ToJson(SaveFile())));
        m_bSaveWaits = false;
        return true;
    } catch (const std::exception& e) {
        m_bSaveWaits = true; // again, when it is time for the next one
        evt.OnException(e);
        return false;
    }
}

ERRCODE Request::ReqVDLSaveDataLoad(const Text& strTheAppName, const Text& strTheChannelName,
                                    const Text& strTheLoginKey, const std::optional<Bytes>& image,
                                    Ptr<_VDL_SaveFileData>& OutSave) {
    // What the stores have reported before anybody signed in is for this player.
    auto early = my._id().empty() ? SaveFile().receiptz : List<Ptr<_Receipt>>();
    auto login = my.pcinfo = Make<_PCInfo>();
    login->dicEquipped = Make<_EquippedItem>();
    login->szAppName = strTheAppName;
    login->szChannelName = strTheChannelName;
    login->szLoginKey = strTheLoginKey;
    login->_id = my._id();
    my.bIsLogin = false;
    web.SetAccount(login->_id);
    m_cipher.emplace(settings, strTheLoginKey);
    if (IsOnline()) ReqVDLSync();

    auto result = ERRCODE::SUCCESS;
    auto save = Make<_SaveFile>();
    save->saveSlotz.clear();
    try {
        if (image) {
            auto read = ReadSave(m_cipher->Decipher(*image));
            for (auto& slot : read->saveSlotz)
                if (!slot->pcinfo->_id.ends_with(strTheLoginKey))
                    throw std::runtime_error("this save belongs to another login");
            save = read;
            Clock::SetServer({Clock::Server().time, read->nServerZone - ZoneHere()});
        }
    } catch (const std::exception& e) {
        evt.OnException(e);
        evt.OnSaveRefused(strTheLoginKey, *image);
        result = ERRCODE::FAIL;
    }
    for (auto& receipt : early) save->receiptz.push_back(receipt);
    SetLogin(*save, *login);
    m_copy.OnSaveOpened(*save);
    OutSave = my._saveFileData = save;
    return result;
}

// -- Heroes

void Request::OnLogin() {
    data.nMyPVPRank.reset();
    m_opponentz.clear();
    TakeNumber();
    MoveFormerAccounts();
    evt.OnLoginDone(ERRCODE::SUCCESS, my.pcinfo);
    ReqVDLGetPilotIdx();
    CheckLazyReqReceipt();
}

ERRCODE Request::ReqVDLSelectCharacter(const Ptr<_VDL_SaveData>& hero) {
    my.TryGetSaveData(); // the hero who leaves, as he is now
    if (!my.ApplySaveData(hero)) return ERRCODE::FAIL;
    OnLogin();
    Answer<SM_K7_Login>(ERRCODE::SUCCESS, [&](auto& msg) { msg.PCInfo = my.pcinfo; });
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLMakeCharacter(const Text& szTheNickName, int32_t nTheCharacterIdx) {
    my.TryGetSaveData();
    auto result = my.MakeNewLocalCharacter(szTheNickName, nTheCharacterIdx);
    if (result != ERRCODE::SUCCESS) return result;
    evt.OnPilotMakeDone(result, my.pcinfo);
    OnLogin();
    Answer<SM_K7_CreateUserInfo>(result, [&](auto& msg) { msg.PCInfo = my.pcinfo; });
    SaveDataWrite();
    return result;
}

// A web that has lost its database counts from 1 again. A number that another hero of the save has is passed over.
void Request::ReqVDLGetPilotIdx() {
    auto szKey = Format("ReqVDLGetPilotIdx {0}", my.nPilotIdx());
    if (nHeroNumber() > 0 || !IsOnline() || !blocker.Set(szKey, 10'000)) return;
    web.Get("pilot/uid", {}, [this, szKey, pc = my.pcinfo](const WebReply& reply) {
        auto nNumber = reply.isSuccess() ? NumberIn(reply.res, "useridx") : 0;
        if (nNumber < 1) return; // the timer asks again
        blocker.Release(szKey);
        if (pc != my.pcinfo || nHeroNumber() > 0) return;
        if (std::ranges::any_of(SaveFile().saveSlotz,
                                [&](auto& slot) { return NumberOf(*slot->pcinfo, SaveFile()) == nNumber; }))
            return void(blocker.Set(szKey, 500));
        SetNumber(nNumber);
        pc->nRegEpoch = NumberIn(reply.res, "regepoch", pc->nRegEpoch);
        TakeNumber();
        SaveDataWrite();
        CheckLazyReqReceipt();
    });
}

// The web has refused a number. If it is the hero's, he has brought it from another server, and here it is somebody
// else's: he is to get a new one, like a new hero.
void Request::CheckNumber() {
    auto nNumber = nHeroNumber();
    if (nNumber < 1 || !SaveFile().szFormerAccountz.empty() || !blocker.Set("CheckNumber", 10'000)) return;
    web.Get("vdl/postbox/" + std::to_string(nNumber), {}, [this, nNumber](const WebReply& reply) {
        blocker.Release("CheckNumber");
        if (reply.ret != "fail_hero" || nNumber != nHeroNumber()) return;
        SetNumber(-nNumber);
        ReqVDLGetPilotIdx();
    });
}

// What the hero has paid for and opened goes along.
void Request::SetNumber(int64_t nNumber) {
    for (auto& receipt : SaveFile().receiptz)
        if (receipt->nPilotIdx == nHeroNumber()) receipt->nPilotIdx = nNumber;
    for (auto& mail : SaveFile().openedMailz)
        if (mail->nPilotIdx == nHeroNumber()) mail->nPilotIdx = nNumber;
    SaveFile().nGivenNumberz[my.nPilotIdx()] = nNumber;
}

int64_t Request::nHeroNumber() const { return NumberOf(*my.pcinfo, SaveFile()); }

// A room and all its units know the hero by the number he came with. So in battle only the web uses the new one, and
// the hero takes it with the next room or login.
void Request::TakeNumber() {
    auto room = host.missionMgr.GetMissionRoom(my.lastest_mission_id);
    if (room && room->GetPC(my.nPilotIdx())) return;
    auto nNumber = nHeroNumber();
    SaveFile().nGivenNumberz.erase(my.nPilotIdx());
    my.pcinfo->nPilotIdx = my.missionpcinfo->nPilotIdx = nNumber;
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
    const auto copyBefore = m_copy;
    m_copy.OnLinked(my._id() != former);
    auto& formerz = SaveFile().szFormerAccountz;
    formerz.push_back(former);
    if (!WriteSave()) {
        std::apply(signIn, before);
        m_copy = copyBefore;
        formerz.erase(formerz.end() - 1);
        return ERRCODE::FAIL;
    }
    web.SetAccount(pc._id);
    blocker.Release("MoveFormerAccounts");
    MoveFormerAccounts();
    return ERRCODE::SUCCESS;
}

// The web refuses the heroes' numbers until it knows that they belong to this account now.
void Request::MoveFormerAccounts() {
    if (SaveFile().szFormerAccountz.empty() || !IsOnline() || !blocker.Set("MoveFormerAccounts", 10'000)) return;
    for (std::string former : SaveFile().szFormerAccountz)
        web.Put("pilot/uid", {}, record::Fields{{"former", former}},
                [this, former, account = my._id()](const WebReply& reply) {
                    if (!reply.isSuccess() || account != my._id()) return;
                    EraseIf(SaveFile().szFormerAccountz, [&](auto& szAccount) { return szAccount == former; });
                    LocalSave();
                    CheckLazyReqReceipt();
                });
}
}
