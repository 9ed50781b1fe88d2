// The one place through which the game gets what it shows and plays. Names may be written in any letter case; "" and
// "-" stand for nothing. What was loaded stays for the run, and what is missing is told once.
#pragma once
#include "app/singleton.h"
#include "engine/assets/assets.h"
#include "engine/drawing/font.h"
#include <nlohmann/json_fwd.hpp>

namespace engine {
struct MotionSet;
class UIAtlas;
class UIWidget;
}

namespace KVR7 {
class UI_Base;

template <class T> struct QorvRef { // where a load that takes frames leaves what it has found
    bool m_IsFinish = false;
    T value{};
};

class ResourceMgr : public Static_Singleton_GameObj<ResourceMgr> {
public:
    ResourceMgr();
    ~ResourceMgr() override;
    static void Load(); // makes it. Throws what keeps it from its bundles, and may be called again then

    // -- Assets. Null also when it is of another kind
    static std::shared_ptr<Asset> GetResource(std::string_view szTheName, bool bTheLog = true);
    template <class T> static std::shared_ptr<T> GetResource(std::string_view szTheName, bool bTheLog = true) {
        return std::dynamic_pointer_cast<T>(GetResource(szTheName, bTheLog));
    }
    static std::shared_ptr<Asset> GetLocalResource(const std::string& szThePath); // what the program brings along
    template <class T> static std::shared_ptr<T> GetLocalResource(const std::string& szThePath) {
        return std::dynamic_pointer_cast<T>(GetLocalResource(szThePath));
    }
    static FontPtr GetFont(const std::string& szTheName) { return GetResource<Font>(szTheName); }
    static std::vector<SpritePtr> GetSprites(const std::string& szTheSheet);
    static SpritePtr GetSprite(const std::string& szTheSheet, int32_t nTheIdx);
    static UIAtlas* GetUIAtlas(const std::string& szTheName);
    static const Template* GetTemplate(const std::string& szTheName);
    static std::shared_ptr<MotionSet> LoadAnimatorController(const std::string& szTheName);

    template <class T> // our bundles are quick: it is there with the next frame
    static Routine GetResourceAsync(std::shared_ptr<QorvRef<std::shared_ptr<T>>> pOutRef, std::string szTheName) {
        co_await NextFrame();
        pOutRef->value = GetResource<T>(szTheName);
        pOutRef->m_IsFinish = true;
    }

    static Routine AsyncLoad(std::string szTheName) { // ahead of its use
        co_await NextFrame();
        GetResource(szTheName);
    }
    static std::shared_ptr<Bundle> LoadAssetBundle(std::string_view szTheName); // that an asset comes from, or null
    static void UnloadAssetBundle(const Bundle&); // lets go of its assets; who has one keeps it

    // -- What a bundle says about a template, as JSON or as bytes. Null when it says nothing
    static std::shared_ptr<const nlohmann::json> GetPrefabInfo(const std::string& szTheName);
    static std::shared_ptr<TextAsset> GetPrefabInfoZF(const std::string& szTheName);
    static void ClearPrefabInfo();
    std::optional<Bytes> LoadSaveDataByte(); // the save that a pack brings along

    // -- Objects. Null, and logged, when there is no such template
    static GameObject* LoadPrefab(Transform* pTheParent,
                                  const std::string& szTheName); // a copy, at the parent's origin
    // From a pool, at the world's origin, with the script T.
    template <class T>
    static T* LoadPrefab(Transform* pTheParent, const std::string& szTheName, const std::string& szThePool = "Normal") {
        auto* pObject = Spawn(pTheParent, szTheName, szThePool);
        if (!pObject) return nullptr;
        auto* pScript = pObject->Get<T>();
        return pScript ? pScript : &pObject->Add<T>();
    }

    // -- Windows. The class is called like the template unless it is named
    // Into a place, which is out of sight until the window is ready.
    static UI_Base* LoadUIPrefab(UIWidget* pTheParent, const std::string& szTheName, std::string_view szTheClass = {});
    static Routine LoadUIPrefab_Async(std::shared_ptr<QorvRef<Ref<UI_Base>>>, Ref<UIWidget> pTheParent,
                                      std::string szTheName);
    // Into a place of its own that fills what is around it: frames, popups, rows made at run time.
    static UI_Base* LoadWindow(Transform* pTheParent, const std::string& szTheName, std::string_view szTheClass = {});
    template <class T> static T* LoadWindow(Transform* pTheParent) {
        return static_cast<T*>(LoadWindow(pTheParent, ClassName(typeid(T))));
    }
    static void ApplyUIInfoz(GameObject&); // gives it the widgets that the template file holds under its name

private:
    struct Store;
    static GameObject* Spawn(Transform* pTheParent, const std::string& szTheName, const std::string& szThePool);
    static Store* StoreFor(std::string_view szTheName); // null: nothing is to be had under this name
    void Init() override {}                             // it is ready once Load has succeeded
    void OnDestroy() override;
    std::unique_ptr<Store> m_pStore;
};
}
