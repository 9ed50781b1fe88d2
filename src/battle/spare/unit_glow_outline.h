// Makes every unit glow in the colour of its side: enemies red, other players blue, the rest green. It works wherever
// the battle's camera carries it.
#pragma once
#include "app/custom_behaviour.h"
#include "engine/drawing/stage.h"

namespace KVR7 {
class Unit_Base;

class Unit_GlowOutLine : public Custom_Behaviour {
public:
    std::vector<Ref<Unit_Base>> m_lstUnitz;                                                    // that were announced
    std::vector<Ref<MeshRenderer>> m_lstRendererEnemyz, m_lstRenderePilotz, m_lstRendererNpcz; // their glows

    void Awake() override { Add_Dele(); }
    void OnDestroy() override;
    void DoMsg(const BasePacket*) override;

private:
    void SetRenderObject(Unit_Base&);
    MeshPtr Swollen(const MeshPtr&);
    std::map<MeshPtr, MeshPtr> m_dicSwollenz;
};
}
