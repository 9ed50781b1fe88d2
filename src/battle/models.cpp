/*
 * Fills holders with figures from a pool and hangs them at the mount trn_ModelPos. LoadModel is
 * the common way: it destroys the former figure, takes the new one, hangs it up and only then sets
 * the ready flags. The flying airplane calls it through SetFigure when its row names another
 * model, and CheckCustomPos can then move the figure to a place of its own.
 */
#include "models.h"
#include "app/spawn_pool_mgr.h"
#include "engine/motion/animation.h"
#include "tables/airplanes.h"

namespace KVR7 {

Transform* Model_Base::LoadModel(const std::string& szTheModelFileName, const std::string& szThePoolName) {
    m_szModelFileName = szTheModelFileName;
    m_bModelReady = false;
    if (m_goMainObject) DestroyContainer();
    auto* pModel = SpawnPoolMgr::SpawnItem(szThePoolName, szTheModelFileName);
    if (!pModel) {
        DebugEx::LogWarning("ERR~~!! trnTemp == null m_szModelFileName [{0}]", szTheModelFileName);
        return nullptr;
    }
    // Kept before the mount is checked, so that DestroyContainer finds the figure even where there
    // is no mount and null is returned.
    m_goMainObject = &pModel->GetGameObject();
    if (!trn_ModelPos) return nullptr;
    Hang(*pModel, trn_ModelPos);
    trn_ModelPos4UI_AirplaneStorage_Hangar_RTT = pModel;
    SetActive(m_goDefaultObject, false);
    m_bIsReady = m_bModelReady = true;
    return pModel;
}

void Model_Base::DestroyContainer() {
    GetWorld().Destroy(std::exchange(m_goDefaultObject, nullptr).get());
    GetWorld().Destroy(std::exchange(m_goMainObject, nullptr).get());
}
void Model_Base::OnDestroy() {
    DestroyContainer();
    ScriptMatching::OnDestroy();
}

void Model_Airplane_Flying::Start() {
    m_bIsReady = true;
    if (trn_ModelPos) m_pAnimation = trn_ModelPos->GetGameObject().Get<ClipPlayer>();
}

void Model_Airplane_Flying::SetFigure(const AirplaneInfo* pTheRow) {
    m_pAirplaneInfo = pTheRow;
    const std::string szFigure = pTheRow ? pTheRow->szModelFileName : "";
    // Rows that share a model file keep the figure that hangs there; only m_pAirplaneInfo changes.
    if (szFigure != m_szModelFileName) {
        DestroyContainer();
        m_szModelFileName = szFigure;
        if (auto* pFigure = szFigure.empty() ? nullptr : LoadModel(szFigure, SpawnPoolMgr::m_szPoolName_Normal())) {
            pFigure->GetGameObject().SetLayer(GetGameObject().layer, true);
            SetActive(pFigure->Find("Trn_InGame_Pointer"), false);
        }
    }
    // Without a row, or after a failed load, there is no figure and the whole holder is switched
    // off.
    SetActive(bool(m_goMainObject));
}

// The first place with exactly the model's file name is taken; without one the figure stays where
// it hangs.
void Model_Airplane_Flying::CheckCustomPos() {
    if (!trn_CustomPos || !m_pAirplaneInfo || !m_goMainObject) return;
    for (auto* pPlace : trn_CustomPos->GetGameObject().GetInChildren<Transform>())
        if (m_pAirplaneInfo->szModelFileName == pPlace->GetGameObject().name)
            return Hang(m_goMainObject->transform, pPlace);
}

void Hang(Transform& object, Transform* pParent) {
    // The parent comes first, since the local values below are relative to it. They also wipe out
    // the pose from an earlier use.
    object.SetParent(pParent, false);
    object.SetLocalPosition(kZero);
    object.SetLocalRotation(kNoRotation);
    object.SetLocalScale(kOne);
}
}
