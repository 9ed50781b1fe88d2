/*
 * Draws the quests of a giver and lets the player take one on, give it up or collect its reward. A
 * row does not call the list: a click posts a selection message, which rows and list both handle,
 * the rows to mark the choice and the list to fill its detail part. The button turns the step of
 * the chosen quest into a request, and the answer comes back as a packet that makes rows and list
 * redraw. No step is stored here; StepOfQuest() reads it afresh from the player's records.
 */
#include "quest_list.h"
#include "app/messages/contents.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "records/older/quests.h"
#include "sortie.h"
#include "state/older_quests.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/quests.h"
#include "texts/common.h"
#include "texts/quests.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/scroll_text.h"

namespace KVR7 {
WINDOW(UI_Quest_ListView_ListItem)
WINDOW(UI_Quest_ListView)

inline QuestStep StepOfQuest(int32_t nIdx) {
    auto& my = *K7DAziMgr::pUserData();
    if (my.older->questcompletedic.contains(nIdx)) return QuestStep::COMPLETED;
    if (my.older->questcleardic.contains(nIdx)) return QuestStep::CLEARED;
    return my.older->questdodic.contains(nIdx) ? QuestStep::IN_PROGRESS : QuestStep::NOT_ACCEPTED;
}
// The answers after which a quest's step may differ. Refusals match too, since the error code is
// not looked at here.
inline bool IsQuestAnswer(const BasePacket* p) {
    return As<SM_K7_Req_QuestRecv>(p) || As<SM_K7_Req_QuestReward>(p) || As<SM_K7_Req_QuestClose>(p);
}

// -- A row

void UI_Quest_ListView_ListItem::SetQuestSetupInfoz(int32_t nTheQuestIdx) {
    SetQuestSetupInfoz(Sheet<QuestSetupInfo>().Find(nTheQuestIdx));
}
int32_t UI_Quest_ListView_ListItem::GetQuestSetupInfozIdx() const {
    return m_pQuestSetupInfo ? m_pQuestSetupInfo->nIdx : -1;
}
bool UI_Quest_ListView_ListItem::GetIsAccepted() const {
    return StepOfQuest(GetQuestSetupInfozIdx()) == QuestStep::IN_PROGRESS;
}

void UI_Quest_ListView_ListItem::InitSetting() {
    SetButtonEvent(btn_Frame, [this] { OnClick_Btn_Frame(); });
}
// The click changes nothing in the row itself. The mark appears when the posted message comes
// round to DoMsg(), so the row chosen before can drop its own mark by the same message.
void UI_Quest_ListView_ListItem::OnClick_Btn_Frame() {
    Post<_Msg4Client_Quest_ListItem_Select>([this](auto& msg) {
        msg.pQuestSetupInfo = m_pQuestSetupInfo;
        msg.nItemIdx = m_nListItemIdx;
    });
}
void UI_Quest_ListView_ListItem::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_Quest_ListItem_Select>(pThePacket)) {
        // Kept even when another row was clicked: UpdateView_Main() compares it with the row's own
        // quest, and that comparison is what clears an old mark.
        m_nSelectedInfoIdx = p->nDBIdx();
        m_bNeedRefresh = true;
    }
    if (IsQuestAnswer(pThePacket)) m_bNeedRefresh = true;
}

void UI_Quest_ListView_ListItem::UpdateView_Main() {
    // A row without a quest hides and stops here, as the rest reads through the pointer.
    if (!m_pQuestSetupInfo) return Hide();
    const int32_t nIdx = m_pQuestSetupInfo->nIdx, nMinLevel = m_pQuestSetupInfo->nMinLevel;
    const BaseQuestData texts(nIdx);
    SetLabelText(lbl_Title, texts.szName());
    SetLabelText(lbl_Area, texts.szGoalMsg());
    SetActive(trn_SelectListItem, m_nSelectedInfoIdx == nIdx);

    constexpr int32_t kBand = 10; // levels around the player's
    // At level 25 a quest from level 15 or below is easy, one from 36 up is hard, and 16 to 35 is
    // suggested. The floor of 0 matters for beginners: at level 5 the easy limit is 0 and not -5.
    const bool bEasy = std::max(MyLevel() - kBand, 0) >= nMinLevel, bHard = MyLevel() + kBand < nMinLevel;
    SetActive(trn_Quest_Easy, bEasy);
    SetActive(trn_Quest_Recommand, !bEasy && !bHard);
    SetActive(trn_Quest_Difficulty, bHard);
    SetTexts({{lbl_Quest_Recommand, Say::SuggestedQuest},
              {lbl_Quest_Difficulty, Say::QuestIsHard},
              {lbl_Quest_Easy, Say::QuestIsEasy},
              {lbl_Diffuculty, Say::QuestDifficulty}});

    const QuestStep nStep = StepOfQuest(nIdx);
    const bool bDone = nStep == QuestStep::COMPLETED, bNew = nStep == QuestStep::NOT_ACCEPTED;
    // The player's level counts just for a quest not yet accepted; one already under way keeps its
    // normal look even if its minimum is higher.
    const bool bTooEarly = bNew && MyLevel() < nMinLevel;
    // For a minimum of 12, a new quest reads "Level 12" and the other steps put their state in
    // brackets before it. A cleared quest is not "accepted" in the sense of GetIsAccepted(), so it
    // gets the QuestToTake text.
    SetLabelText(lbl_Level, bDone  ? Format("({0}) Lv. {1}", Lang(Say::QuestDone), nMinLevel)
                            : bNew ? Format("Level {0}", nMinLevel)
                                   : Format("({0}) Level {1}",
                                            Lang(GetIsAccepted() ? Say::QuestUnderWay : Say::QuestToTake), nMinLevel));
    // Exactly one of the three backgrounds is on, because too early implies new and so excludes
    // done.
    SetActive(trn_TextureBG_Clear, bDone);
    SetActive(trn_TextureBG_Enabled, !bDone && !bTooEarly);
    SetActive(trn_TextureBG_Disabled, bTooEarly);
    // Ten pictures are shared by all quests through the last digit of the index: quest 23 gets
    // "BackTexture_03_C", and "BackTexture_03_C_Gray" for the disabled look.
    const std::string szBack = Format("BackTexture_{0:D2}_C", nIdx % 10);
    SetTexture(txr_TextureBG_Enabled, szBack);
    SetTexture(txr_TextureBG_Clear, szBack);
    SetTexture(txr_TextureBG, szBack + "_Gray");
}

// -- The list

void UI_Quest_ListView::SetSelectedMainTab(int32_t nTheRecvPos) {
    // Dropped together with the old list, or the detail part would go on showing a quest of the
    // previous giver.
    m_pSelectedQuestSetupInfoz = nullptr;
    questInfoz = K7DAziMgr::GetQuestList(nTheRecvPos);
    m_bNeedRefresh = true;
}
void UI_Quest_ListView::InitSetting() {
    // Rows are numbered from 0 in list order; the number travels along in the selection message.
    for (int32_t i = 0; auto& pRow : m_pListItemz) pRow->SetListItemIdx(i++);
    SetButtonEvent(btn_Quest_Accept, [this] { OnClick_Btn_Quest_Accept(); });
}
void UI_Quest_ListView::OnShow() { CheckScrollText(trn_UIScrollText, true); }

void UI_Quest_ListView::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_Quest_ListItem_Select>(pThePacket)) {
        m_pSelectedQuestSetupInfoz = p->pQuestSetupInfo;
        m_bNeedRefresh = true;
    }
    // A guided press enters the same handler as a click but does not pass through the button, so
    // the handler has to check the selection and the step itself. It stands before the early
    // return below, which lets just quest answers through.
    if (IsGuidedPress(pThePacket, 4003)) OnClick_Btn_Quest_Accept();

    if (!IsQuestAnswer(pThePacket)) return;
    m_bNeedRefresh = true;
    // A full quest log gets its own text; the other failures share one.
    if (auto* p = As<SM_K7_Req_QuestRecv>(pThePacket))
        UI_Common_Popup::Tell(p->nErrCode == ERRCODE::SUCCESS                      ? Say::QuestTakenOn
                              : p->nErrCode == ERRCODE::QUESTRECV_FAIL_MAX_RECVCNT ? Say::CarryEnoughPromises
                                                                                   : Say::QuestNotTakenOn);
    if (auto* p = As<SM_K7_Req_QuestClose>(pThePacket); p && Succeeded(p->nErrCode))
        UI_Common_Popup::Tell(Say::QuestGivenUp);
    if (auto* p = As<SM_K7_Req_QuestReward>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
        UI_Common_Popup::Tell(Say::DoneRewardIsYours); // of a refusal the result popup tells
}

void UI_Quest_ListView::UpdateView_Main() {
    auto& my = *K7DAziMgr::pUserData();
    SetTexts({{lbl_Quest_Area_Title, Say::OnOffer}, {lbl_Quest_Count, Say::QuestsTakenOn}});
    SetLabelText(lbl_Count_Value, my.older->GetQuestRecvCnt());
    SetGauge(spr_Proceeding_Gauge_Count, my.older->GetQuestRecvCnt(), my.older->GetMaxQuestRecvCnt());
    SetLabelText(lbl_Quest_None, questInfoz.empty() ? Lang(Say::NothingToDoHere) : "");
    // The selection decides whether the detail part is seen, and DrawQuest() takes a reference, so
    // it is called just when there is one.
    SetActive(trn_Quest_Detail, m_pSelectedQuestSetupInfoz);
    if (m_pSelectedQuestSetupInfoz) DrawQuest(*m_pSelectedQuestSetupInfoz);
    PointGuideAt(3);
}
void UI_Quest_ListView::DrawQuest(const QuestSetupInfo& quest) {
    const BaseQuestData texts(quest.nIdx);
    SetTexts({{lbl_Quest_Title, Say::Quest}, {lbl_Quest_Goal, Say::QuestGoal}, {lbl_Quest_Proceedng, Say::Quest}});
    SetLabelText(lbl_Quest_LimitLevel, Lang(Say::QuestFromLevel, quest.nMinLevel));
    SetLabelText(lbl_Quest_Goal_Contents, texts.szGoalMsg());
    SetLabelText(lbl_Quest_Desc, texts.szMsg());
    CheckScrollText(trn_UIScrollText, false);

    const auto pDoing = K7DAziMgr::pUserData()->older->questdodic.get(quest.nIdx);
    // A quest without an entry among those under way counts as 0, so one that asks for 5 shows
    // "0/5".
    const int32_t nDone = pDoing ? pDoing->nDoCnt : 0;
    SetLabelText(lbl_Proceeding_Value, Format("{0}/{1}", nDone, quest.nDoCnt));
    SetGauge(spr_Proceeding_Gauge, nDone, quest.nDoCnt);

    SetTexts({{lbl_Reward_Title, Say::QuestReward},
              {lbl_Reward_Ghem, Say::GlimmerToWin},
              {lbl_Reward_SkillPoint, Say::SkillPointsToWin},
              {lbl_Reward_Exp, Say::ExperienceToWin}});
    SetLabelText(lbl_Reward_Ghem_Value, Amount(quest.nRewardGhem));
    SetLabelText(lbl_Reward_SkillPoint_Value, Amount(quest.nRewardSkillPoint));
    SetLabelText(lbl_Reward_Exp_Value, Amount(quest.nRewardExp));
    auto prizes = K7DAziMgr::ParseStringToIntList(quest.szRewardItemInfoIdxz, ",");
    // The list is cut or filled up to the number of slots, which keeps the index below in range
    // for both. With three slots, "101,102" becomes 101, 102, -1, and the -1 makes ShowPrize()
    // replace whatever the last slot showed for the quest before.
    prizes.resize(m_lstIconSlotz.size(), -1);
    for (size_t i = 0; i < prizes.size(); ++i) ShowPrize(m_lstIconSlotz[i], prizes[i]);

    // Indexed by the value of QuestStep, so the order must follow that enum: a cleared quest, step
    // 2, gets the third text. A new step needs an entry here as well.
    static constexpr int32_t kActions[] = {Say::TakeQuestOn, Say::GiveQuestUp, Say::QuestToTake,
                                           Say::QuestDone}; // by step
    const QuestStep nStep = StepOfQuest(quest.nIdx);
    SetTexts({{lbl_Accept_Text, kActions[size_t(nStep)]}});
    SetButtonEnable(btn_Quest_Accept, nStep != QuestStep::COMPLETED);
}

void UI_Quest_ListView::OnClick_Btn_Quest_Accept() {
    if (!m_pSelectedQuestSetupInfoz) return;
    const int32_t nIdx = m_pSelectedQuestSetupInfoz->nIdx;
    const QuestStep nStep = StepOfQuest(nIdx);
    // Handled before the level check, so that giving up a quest does not depend on the level.
    // Daily quests get a message in place of the request.
    if (nStep == QuestStep::IN_PROGRESS)
        return BaseQuestData(nIdx).bIsDailyQuest() ? UI_Common_Popup::Tell(Say::DailyQuestsCantBeGivenUp)
                                                   : _MsgMgr::ReqQuestClose(nIdx);
    // This stands in the way of taking a quest on and of collecting its reward alike.
    if (MyLevel() < m_pSelectedQuestSetupInfoz->nMinLevel)
        return UI_Common_Popup::SetPopup(Say::AMessage, Say::NotThatFarYet);
    if (nStep == QuestStep::COMPLETED) return UI_Common_Popup::SetPopup(Say::AMessage, Say::ThatIsDoneAlready);
    // Two steps are left here, cleared and not accepted. The request changes nothing on the screen
    // by itself; the texts follow when the answer arrives in DoMsg().
    if (nStep == QuestStep::CLEARED)
        _MsgMgr::ReqQuestReward(nIdx);
    else
        _MsgMgr::ReqQuestRecv(nIdx);
}
}
