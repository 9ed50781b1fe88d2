// What the player sees first. There are no tables and no layouts yet, so it is put together here, from what the program
// brings along. It sits on the object of InitScript, whose complaints appear in its notice.
#pragma once
#include "app/client.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite.h"

namespace KVR7 {

class StartScreen : public Component {
public:
    static void LoadWords();                // throws std::runtime_error
    static std::string Words(int32_t nIdx); // of "PatchViewStringInfoz", in the player's language

    void SetState(const std::string& szText) { m_lblState->text = szText; }
    void SetNotice(const std::string& szText, const std::string& szData = {}); // "": none
    void SetSaying(const std::string& szText) { m_lblSaying->text = szText; }
    void SetProgress(float fAll, float fFile); // shares; the gauges move in tenths
    void SetWaiting();                         // no gauges

    void Awake() override;
    void LateUpdate() override;

private:
    template <class W> W& Add(const char* szName, Component& parent, vec2 at, vec2 size, int32_t nDepth);
    UITexture& AddPicture(const char* szName, Component& parent, vec2 at, vec2 size, int32_t nDepth,
                          const char* szPicture);
    UILabel& AddLabel(const char* szName, Component& parent, vec2 at, vec2 size, int32_t nDepth, int32_t nFontSize);
    void MakeNotice();

    Ref<UITexture> m_pNotice, m_pGaugeAll, m_pGaugeFile;
    Ref<UILabel> m_lblNotice, m_lblNoticeData, m_lblState, m_lblSaying;
    Ref<UIWidget> m_pGauges;
};
}
