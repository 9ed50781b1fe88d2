// The widgets that nearly every window has: buttons, titles, page buttons, the red dot.
#pragma once
#include "ui_base.h"

namespace KVR7 {

// A text that follows the language if it was given by its number.
struct Wording {
    Wording(int32_t nTheStringIdx) : nStringIdx(nTheStringIdx) {}
    Wording(std::string szTheText = {}) : szText(std::move(szTheText)) {}
    Wording(const char* szTheText) : szText(szTheText) {}
    Wording(const Text& szTheText) : szText(szTheText) {}
    std::string str() const { return nStringIdx == -1 ? szText : Lang(nStringIdx); }
    int32_t nStringIdx = -1;
    std::string szText;
};

// It looks like its place: golden, or `quiet`, and in the place's colour.
class UI_FrameWork_Button : public UI_Base {
    BOUND(Transform, trn_FrameWork_Button_Abled, trn_FrameWork_Button_Select);
    BOUND(UILabel, lbl_FrameWork_Button_Text, lbl_Price_Text, lbl_Price);
    BOUND(UIButton, btn_FrameWork_Button);
    BOUND(UITexture, txr_FrameWork_Button_Abled_Texture, txr_FrameWork_Button_Back_Texture, txr_Price);

public:
    void Set(Wording, Dele_VoidCallback); // and enables it; until then it is not
    void SetCallBack(Dele_VoidCallback callback) { SetButtonEvent(btn_FrameWork_Button, std::move(callback)); }
    void SetButtonLabel(Wording);
    // What a tap costs, under the label: red when the purse is short. Without an icon it costs nothing.
    void SetPrice(std::string_view szTheIcon, int64_t nPrice = 0, int64_t nOwned = 0);
    void SetEnabled(bool);
    // What a tap would wait for, like "Reach level 12 first": the button is off and says so. "" turns it on again.
    void SetObstacle(std::string);
    void SetQuiet(bool); // not what the player came for just now
    void SetSelected(bool bTheValue) { SetActive(trn_FrameWork_Button_Select, bTheValue); }
    void SetAbledTexture(std::string_view szName) { SetTexture(txr_FrameWork_Button_Abled_Texture, szName); }
    void SetBackTexture(std::string_view szName) { SetTexture(txr_FrameWork_Button_Back_Texture, szName); }
    bool m_bEnabled = false;

private:
    void InitSetting() override;
    void SetButtonColor();
    void UpdateView_Main() override;
    Wording m_label;
    std::string m_szObstacle;
    bool m_bHasPrice = false;
};

class UI_FrameWork_Close : public UI_Base { // hides its owner, unless it is told something else
    BOUND(UIButton, btn_Close);

public:
    void SetCallBack(Dele_VoidCallback);
    void SetEnabled(bool bTheValue) { SetButtonEnable(btn_Close, bTheValue); }

private:
    void InitSetting() override;
};

class UI_FrameWork_Tip : public UI_Base {
    BOUND(UIButton, btn_Tip);

public:
    void Set(int32_t nTheTitleIdx, int32_t nTheTextIdx); // a tap opens the tip popup with these
    void SetCallBack(Dele_VoidCallback);
    void SetEnabled(bool bTheValue) { SetButtonEnable(btn_Tip, bTheValue); }
};

class UI_FrameWork_Title : public UI_Base {
    BOUND(UILabel, lbl_FrameWork_Title_Text);

public:
    void SetTitleText(const Wording& text) { SetLabelText(lbl_FrameWork_Title_Text, text.str()); }
};

class UI_FrameWork_PopupTitle : public UI_Base {
    BOUND(UILabel, lbl_FrameWork_PopupTitle_Header);

public:
    void SetTitle(Wording);

private:
    void UpdateView_Main() override { SetLabelText(lbl_FrameWork_PopupTitle_Header, m_title.str()); }
    Wording m_title;
};

class UI_FrameWork_PopupBack : public UI_Base { // for a popup with a picture of its own behind it
    BOUND(UITexture, txr_FrameWork_PopupBack_Texture);

public:
    void SetBackTexture(std::string_view szName) { SetTexture(txr_FrameWork_PopupBack_Texture, szName); }
};

class UI_FrameWork_PageButton : public UI_Base { // a turn redraws its owner, unless it is told something else
    BOUND(Transform, trn_PageUp_Abled, trn_PageDown_Abled);
    BOUND(UILabel, lbl_PageButton_PageNumber);
    BOUND(UIButton, btn_PageUp, btn_PageDown);

public:
    int32_t nMaxPage = 0, nNowPage = 0; // how many; from 0
    void SetCallBack(std::function<void(int32_t nPageIdx)> callback) { m_deleCallback = std::move(callback); }
    void SetPageInfo(int32_t nItemsPerPage, int32_t nItemCnt, bool bRefresh); // true: back to the first, and tells it
    void SetPageInfo(int32_t nCurrentPage, bool bNextEnabled);                // of a list of unknown length
    void SetNowPage(int32_t nPage, bool bRefresh);
    // Counts the pages of these entries, and shows the present one in the rows.
    template <class T> void Fill(const SubList<T>& rows, const auto& entries, auto fill) {
        SetPageInfo(int32_t(rows.size()), int32_t(std::size(entries)), false);
        rows.Fill(entries, fill, nNowPage);
    }

private:
    void InitSetting() override;
    void OnShow() override;
    void UpdateView_Main() override;
    std::function<void(int32_t)> m_deleCallback;
};

// The mark on what wants attention.
class UI_Common_Notice : public UI_Base {
    BOUND(UITexture, txr_Notice);

public:
    enum Icon : int32_t { NONE = -1, DOT = 1, QUESTION, EXCLAMATION };
    int32_t m_nIconType = NONE;
    void SetNoticeIcon(int32_t nTheIconType);
    void SetDot(bool bIsOn) { SetNoticeIcon(bIsOn ? DOT : NONE); }
    void SetUINotiType(int32_t nTheUINotiType) { m_nUINotiType = nTheUINotiType; } // from now on it asks by itself
    void CheckNotiMain();
    void SetViewState(bool) override;

private:
    void DoMsg(const BasePacket*) override;
    int32_t m_nUINotiType = -1;
};
}
