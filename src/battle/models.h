// Holders of a figure: they take it from a pool and hang it at their mount, so that nobody else touches its insides.
#pragma once
#include "ui/script_matching.h"

namespace engine {
class ClipPlayer;
}
namespace InfozLib {
struct AirplaneInfo;
}

namespace KVR7 {

void Hang(Transform& object, Transform* pParent); // in its very place, pose and size

class Model_Base : public ScriptMatching {
public:
    BOUND(Transform, trn_ModelPos);
    Ref<Transform> trn_ModelPos4UI_AirplaneStorage_Hangar_RTT; // the figure, once it hangs there
    bool m_bIsReady = false, m_bModelReady = false;
    const AirplaneInfo* m_pAirplaneInfo = nullptr;
    std::string m_szModelFileName;
    Ref<GameObject> m_goMainObject, m_goDefaultObject; // the figure; what stands in for it until it is loaded

    Transform* LoadModel(const std::string& szTheModelFileName, const std::string& szThePoolName); // null: it failed
    void DestroyContainer();

    void Start() override { m_bIsReady = true; }
    void OnDestroy() override;
};

class Model_Airplane : public Model_Base { // of a hero
public:
    bool m_bStolPlaying = false;
};

class Model_Airplane_Flying : public Model_Airplane {
public:
    BOUND(Transform, trn_CustomPos);
    Ref<ClipPlayer> m_pAnimation;
    int32_t m_nAction = -1, m_nSlotPos = -1;
    void SetFigure(const AirplaneInfo*); // of this row, and nothing without one
    void CheckCustomPos();               // moves the figure to the place that bears its name, if there is one
    void Start() override;
};

class Model_Airplane_Landing : public Model_Airplane {};
class Model_Building : public Model_Base {};
class Model_CheckPoint : public Model_Base {};
class Model_Ship : public Model_Base {};
class Model_Vehicle : public Model_Base {};
}
