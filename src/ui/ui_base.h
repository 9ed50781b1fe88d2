// What every window has. A window states only what is its own: its widgets (BOUND), the windows in it (SUB), and the
// hooks that it needs. The base loads, waits, gets ready, shows and hides all, and redraws. docs/layouts.md has an example.
#pragma once
#include "core/codes.h"
#include "script_matching.h"
#include "texts.h"
#include "window_table.h"

namespace KVR7 {

template <class M> Ptr<M> Keep(const M& msg) { return Ptr<M>(const_cast<M*>(&msg)); } // a message, beyond its delivery
template <class M> void Post() { Bus().Post(Make<M>()); }
template <class M> void Post(auto fill) { // Post<_Msg4Client_CheckNotice>([](auto& msg) { msg.nNoti = 3; })
    auto msg = Make<M>();
    fill(*msg);
    Bus().Post(std::move(msg));
}

class UI_Base : public ScriptMatching {
public:
    bool m_bIsReady = false, m_bIsShow = false, m_bNeedRefresh = false;
    bool m_bKeepsView = false;     // while sparks fly
    int32_t m_nBaseSortOrder = -1; // of the nearest panel at or above it; -1: there is none
    BOUND(Transform, trn_UIObj);

    virtual void Show(bool /*bIsViewLobbyRTT*/ = false) { SetViewState(true); }
    virtual void Hide() { SetViewState(false); }
    virtual void SetViewState(bool);             // with all in it; nothing before it is ready
    virtual void OnBackKey() { Hide(); }         // while it is the top window
    void RefreshUI(bool bTheShowIfHide = false); // redraws at once, if it is shown
    void KeepView();                             // redraws only when the sparks are over that fly now
    void SetData(int32_t nTheAirplaneInfoIdx);   // redraws with the next message, if the tables know that airplane
    void LiftOver(const UI_Base* pTheTop);       // by the window manager, as it opens. Null: it is alone

    using ScriptMatching::SetParent;
    void SetParent(Transform* pTheParent) override { SetParent(pTheParent, true); }
    void SetParent(Transform*, bool bTheInitLocal);
    void SetFitAnchor(); // fills what is around it
    virtual void SetFitAnchorLoop();
    void AddSubUI(UI_Base*, std::string_view szTheResName = {}); // one that was loaded by hand: goes with this one
    Routine WaitForReady() { return WaitFor(this); }

    struct Place { // of a window in this one
        Ref<UIWidget> pref;
        Ref<UI_Base> ui;
        std::string szClass;
        bool bIsPopup = false; // one of POPUPS: not waited for, and never shown with its host
    };
    Place& AddPlace(std::string_view szField, std::string_view szClass); // for the macros below

    UI_Base();
    ~UI_Base() override;
    void Awake() override;
    void OnDestroy() override; // the windows in it end with it

protected:
    // -- Hooks, in the order of their calls. DoMsg gets every message from Awake on, and null for a refresh.
    Routine Initialize() override;     // loads, waits for all, calls the next two, gets ready and hides
    virtual void InitSetting() {}      // own buttons
    virtual void FrameWorkInit() {}    // the windows in it
    virtual void OnShow() {}           // all in it is shown; a redraw follows
    virtual void FrameWorkSetting() {} // a redraw is these two, and only comes while it is ready and shown
    virtual void UpdateView_Main() {}
    virtual void OnHide() {}
    virtual void Receive(const BasePacket*); // from the bus: DoMsg, then the redraw that is due

    Ref<UI_Base> m_pOwner;         // the window that it is in; known from that one's InitSetting on
    Routine WaitFor(Ref<UI_Base>); // until it is ready or gone, 45 seconds at most

    // -- Each takes null for its widget.
    struct Caption {
        UILabel* pLabel;
        int32_t nIdx;
    };
    void SetTexts(std::initializer_list<Caption>);
    void SetLabelText(UILabel*, FormatArg text); // or a number as it is; an empty text hides the label
    // What a player wrote: never read as markup, and a line is cut where its letters would get too small to read.
    void SetPlainText(UILabel*, std::string_view);
    bool SetTexture(UITexture*, std::string_view szTheTextureName); // hidden while there is none
    bool SetTexture(UITexture*, const TexturePtr&);
    void SetSprite(UISprite*, const std::string& szTheSpriteName);
    void SetGauge(UIBasicSprite*, double fNow, double fFull); // empty where there is nothing to fill
    void SetButtonEvent(UIButton*, Dele_VoidCallback);        // not called while a main screen opens or closes
    void SetButtonEnable(UIButton*, bool);
    void SetButtonEnable(UIButton* p, Transform* pMarker, bool b) { SetButtonEnable(p, b, pMarker, b); }
    void SetButtonEnable(UIButton*, bool bTheButtonEnabled, Transform* trnTheEnabled, bool bTheEffectEnabled);
    void SetButtonLockOn(UIButton* p, Transform* pLock, bool bLocked) { SetButtonEnable(p, !bLocked, pLock, bLocked); }
    void SetInputSubmit(UIInput*, Dele_VoidCallback);
    void SetActiveAnchor(UIRect*, bool bTheValue); // true: it stays where it is
    void EnableAnchor(UIRect* p) { SetActiveAnchor(p, true); }
    void DisableAnchor(UIRect* p) { SetActiveAnchor(p, false); }
    void EnableAnchor(); // the window's own
    void DisableAnchor();

    // True for SUCCESS. A code that is listed gets a message box with that text, any other the text of its own row.
    struct Refusal {
        ERRCODE nCode;
        int32_t nTextIdx;
        bool bIsShortage = false; // of ghem (FAIL_GHEM) or else of cash: after three of them the store may open instead
    };
    static bool Succeeded(ERRCODE, std::initializer_list<Refusal> = {});

    // For a callback that leaves this window, as into a message box: does nothing once the window is gone.
    Dele_VoidCallback WhileAlive(Dele_VoidCallback);

    static void PlaySound(const std::string& szName, float fShare = 1); // of the player's volume for effects
    void DoFx(Transform*);      // shows it, and plays the particles and tweens at and below it from their beginning
    void Celebrate(Transform*); // that, with the sound of something gained
    static constexpr double kEffectSeconds = 1;
    // Timers end when it hides, and each replaces the one of its tag.
    void Every(double fSeconds, Dele_VoidCallback, const std::string& szTag = "Every");
    void After(double fSeconds, Dele_VoidCallback, const std::string& szTag = "After");
    void CountDown(UILabel*, int32_t nTextIdx, int32_t nSeconds, Dele_VoidCallback onEnd);

private:
    friend class ResourceMgr;
    void StartTimer(const std::string& szTag, Routine);
    std::vector<std::unique_ptr<Place>> m_lstSubUIz;
    std::vector<std::string> m_lstTimerz;
    std::vector<Ref<UITexture>> m_lstPicturez; // that its layout names; they load when it is first shown
    Ref<GameObject> m_pOwnPlace;               // made for it alone
    int32_t m_nOwnSortOrder = -1;              // in its layout
};

// A row of a list.
class UI_BaseItem : public UI_Base {
public:
    using Dele_ItemSelectedCallBack = std::function<void(int32_t nTheSelectItemIdx)>;
    Dele_ItemSelectedCallBack m_deleItemSelected;
    int32_t m_nListItemIdx = 0, m_nInfoOrderIdx = 0; // among the rows; of the entry that it shows
    bool m_bSelected = false;

    virtual void SetListItemIdx(int32_t nTheListItemIdx, Dele_ItemSelectedCallBack deleInCallBack = {});
    void SetItemSelected(bool bTheSelected) { m_bSelected = bTheSelected; }
    GameObject& m_goParent() const { return GetTransform().Parent()->GetGameObject(); } // its cell
    bool IsActive() const { return m_goParent().Active(); }
};

class UI_BaseSub : public UI_Base {}; // a page of a main screen

// A window in a window. SUB(UI_FrameWork_Tip, m_pFrameWork_Tip) stands at pref_FrameWork_Tip.
template <class T> class Sub {
public:
    explicit Sub(UI_Base::Place& place) : m_pPlace(&place) {}
    T* operator->() const { return static_cast<T*>(&*m_pPlace->ui); } // throws while there is none
    T* get() const { return static_cast<T*>(m_pPlace->ui.get()); }
    operator T*() const { return get(); }
    UIWidget* pref() const { return m_pPlace->pref; }

private:
    UI_Base::Place* m_pPlace;
};

template <class T> class SubList : public std::vector<Sub<T>> {
public:
    SubList(UI_Base& owner, const char* szClass, const char* szPlaces) {
        for (auto& szPlace : NumberedNames(szPlaces)) this->emplace_back(owner.AddPlace(szPlace, szClass));
    }
    // One row for each entry of the page, fill(row, entry); the others hide.
    void Fill(const auto& entries, auto fill, int32_t nPage = 0) const {
        for (size_t i = size_t(nPage) * this->size(); T * pRow : *this) {
            const bool bUsed = i < std::size(entries);
            if (pRow && bUsed) fill(*pRow, entries[i]);
            if (pRow) {
                pRow->SetViewState(bUsed);
                pRow->RefreshUI(true);
            }
            ++i;
        }
    }
};
}

#define SUB(Class, field)                                                                                              \
    Sub<Class> field { AddPlace(#field, #Class) }
#define SUB_LIST(Class, list, places)                                                                                  \
    SubList<Class> list { *this, #Class, places }
#define POPUPS(...) EACH_(POPUP_, __VA_ARGS__) static_assert(true) // m_pEvent is the window UI_Event
#define POPUP_(field) Sub<UI_Base> field{AddPlace(#field, "")};
