/*
 * Finds assets by name in the bundles that assets.json lists, and makes from them what the game
 * shows: sprites, atlases, templates, pooled objects and windows. Most static calls pass through
 * StoreFor to the one Store, which exists only after Load has succeeded. The Store keeps the index
 * of names beside caches of what was loaded or built, and objects and windows are copies of cached
 * templates. PackerMgr must be a service of the world and AddTemplateScripts must be filled in
 * before Load runs, because the Store's constructor uses both.
 */
#include "resource_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/spawn_pool_mgr.h"
#include "core/files.h"
#include "engine/motion/animation.h"
#include "engine/scene/template.h"
#include "tables/packer_mgr.h"
#include "template_scripts.h"
#include "template_settings.h"
#include "ui_base.h"
#include <nlohmann/json.hpp>

namespace KVR7 {

struct ResourceMgr::Store {
    explicit Store(const PackerMgr&);
    std::shared_ptr<Asset> LoadAsset(std::string_view szName, bool bLog);
    UIAtlas* LoadUIAtlas(const std::string& szName);

    struct Entry {
        std::shared_ptr<Bundle> pBundle;
        std::string szName; // as its bundle writes it
        std::shared_ptr<Asset> pAsset;
    };
    std::unordered_map<std::string, Entry> m_dicResourcez; // by their names in small letters
    // Keys already warned about, so that a name asked for again and again is logged once.
    std::set<std::string> missing;
    std::map<std::string, Ref<UIAtlas>> m_dicUIAtlasz;
    std::map<std::string, std::shared_ptr<const nlohmann::json>> m_dicJSONNodez;
    // GetTemplate hands out raw pointers to these, so an entry must not be erased while somebody
    // may still use its template.
    std::map<std::string, std::unique_ptr<Template>> templates;
    ComponentRegistry registry;
    // Null when the packs have no such file; ApplyUIInfoz then does nothing.
    Ptr<UITemplate::UIList> m_UIList;
};

ResourceMgr::Store::Store(const PackerMgr& packs) {
    AddSceneComponents(registry);
    AddWidgets(registry);
    // Calling an empty std::function throws, so a program that has set none skips this.
    if (AddTemplateScripts) AddTemplateScripts(registry);

    const auto listPath = packs.GetResPath("assets.json");
    // Exceptions are switched off for this parse. A missing file becomes empty bytes, which, like
    // broken JSON, give a discarded value, and the check below stops on both.
    const auto list = nlohmann::json::parse(ReadFile(listPath).value_or(Bytes()), nullptr, false);
    if (!list.is_object()) throw std::runtime_error("can't read " + listPath.string());
    // The values of the object are bundle names, and many assets may share one. With
    // {"a":"ui","b":"ui","c":"fx"} the set opens fx.gab and then ui.gab, once each.
    for (auto& szBundle : std::set<std::string>(list.begin(), list.end())) {
        const std::string szFile = szBundle + ".gab";
        // A separator in the name could lead out of the resource folder, so such a name counts as
        // a bundle that can't be read.
        const bool bPlain = szFile.find_first_of("/\\") == szFile.npos; // the list may have come with a patch
        auto pBundle = bPlain ? Bundle::Open(packs.GetResPath(szFile)) : nullptr;
        if (!pBundle) throw std::runtime_error("can't read the bundle " + szFile);
        // A name that two bundles hold goes to the one opened later, which is the later in sorted
        // order.
        for (auto& szName : pBundle->Names()) m_dicResourcez[ToLower(szName)] = {pBundle, szName};
    }

    // Unlike a bundle, this list may be missing: that is logged and loading goes on.
    if (auto bytes = packs.LoadInfoz("UIPrefabs_Binary.bytes", ENUM_INFOZ_TYPE::NORMAL))
        m_UIList = UITemplate::UISerializer::Descrialize<Ptr<UITemplate::UIList>>(*bytes);
    else
        DebugEx::LogWarning("ERR~~ UIPrefabs 없어!!");
}

ResourceMgr::ResourceMgr() = default;
ResourceMgr::~ResourceMgr() = default;

void ResourceMgr::Load() {
    auto* p = CreateInstance();
    auto* pPacks = p->GetWorld().Service<PackerMgr>();
    if (!pPacks) throw std::runtime_error("the program has no data packs");
    // The Store is assigned only when it is completely built. If its constructor throws, m_pStore
    // stays as it was and the ready flag below is not reached.
    p->m_pStore = std::make_unique<Store>(*pPacks);
    m_bIsReady = true;
}
void ResourceMgr::OnDestroy() { m_pStore.reset(); }

// Gives null before Load, after OnDestroy, and for the names "" and "-". Callers then answer with
// null or an empty list, without a warning.
ResourceMgr::Store* ResourceMgr::StoreFor(std::string_view szTheName) {
    return Instance() && !szTheName.empty() && szTheName != "-" ? Instance()->m_pStore.get() : nullptr;
}

// -- Assets

std::shared_ptr<Asset> ResourceMgr::Store::LoadAsset(std::string_view szName, bool bLog) {
    std::string szKey = ToLower(szName);
    if (auto found = m_dicResourcez.find(szKey); found != m_dicResourcez.end()) {
        auto& entry = found->second;
        // Loaded at the first request and kept. When the bundle gives null nothing is remembered,
        // so the next request tries again.
        if (!entry.pAsset) entry.pAsset = entry.pBundle->Load(entry.szName);
        if (entry.pAsset) return entry.pAsset;
    }
    // With bLog off the name is not noted as missing, so a later request that does log still gets
    // its warning. The key is moved away here, which is why the message uses szName.
    if (bLog && missing.insert(std::move(szKey)).second) DebugEx::LogWarning("oTempAsset == null : {0}", szName);
    return nullptr;
}
std::shared_ptr<Asset> ResourceMgr::GetResource(std::string_view szTheName, bool bTheLog) {
    auto* pStore = StoreFor(szTheName);
    return pStore ? pStore->LoadAsset(szTheName, bTheLog) : nullptr;
}
std::shared_ptr<Asset> ResourceMgr::GetLocalResource(const std::string& szThePath) {
    // Goes past StoreFor, so this works before Load. The path is handed over as written, not in
    // small letters.
    if (Bundle::BuiltIn().Holds(szThePath)) return Bundle::BuiltIn().Load(szThePath);
    DebugEx::LogWarning("Load LocalResource Fail [{0}]", szThePath);
    return nullptr;
}

std::shared_ptr<MotionSet> ResourceMgr::LoadAnimatorController(const std::string& szTheName) {
    return GetResource<MotionSet>(szTheName);
}

std::shared_ptr<Bundle> ResourceMgr::LoadAssetBundle(std::string_view szTheName) {
    auto* pStore = StoreFor(szTheName);
    if (!pStore) return nullptr;
    auto found = pStore->m_dicResourcez.find(ToLower(szTheName));
    return found != pStore->m_dicResourcez.end() ? found->second.pBundle : nullptr;
}
void ResourceMgr::UnloadAssetBundle(const Bundle& bundle) {
    if (!Instance() || !Instance()->m_pStore) return;
    // Only the cached assets are dropped. The index stays, so the next request loads them again,
    // and templates and atlases already built are kept.
    for (auto& [szKey, entry] : Instance()->m_pStore->m_dicResourcez)
        if (entry.pBundle.get() == &bundle) entry.pAsset = nullptr;
}

std::vector<SpritePtr> ResourceMgr::GetSprites(const std::string& szTheSheet) {
    auto pSheet = GetResource<SpriteSheet>(szTheSheet);
    return pSheet ? pSheet->sprites : std::vector<SpritePtr>();
}
SpritePtr ResourceMgr::GetSprite(const std::string& szTheSheet, int32_t nTheIdx) {
    auto sprites = GetSprites(szTheSheet);
    // An unknown sheet gives an empty list, so every index into it ends in null like one out of
    // range.
    return nTheIdx >= 0 && nTheIdx < std::ssize(sprites) ? sprites[size_t(nTheIdx)] : nullptr;
}

static std::shared_ptr<TextAsset> Description(const std::string& szName) { // only builds with scripts read them
    // With neither option set the answer is null without a lookup, so there are no atlases or
    // prefab infos either.
    const bool bScripted = K7DAziMgr::bPreOption_Script_Editor() || K7DAziMgr::bPreOption_Script_DLL();
    return bScripted ? ResourceMgr::GetResource<TextAsset>(szName) : nullptr;
}

UIAtlas* ResourceMgr::Store::LoadUIAtlas(const std::string& szName) {
    auto fail = [](const char* szWhy) {
        DebugEx::LogWarning("Load UIAtlas Failed : {0}", szWhy);
        return nullptr;
    };
    // An atlas "Icons" takes three assets: the text "Icons_TextAsset", whose JSON has an object
    // under "Icons", the texture "Icons", and the material that this object names.
    auto pText = Description(szName + "_TextAsset");
    if (!pText) return fail("Json file not found");
    std::string szMaterial;
    std::vector<UISpriteData> sprites;
    try {
        const auto about = nlohmann::json::parse(pText->text).at(szName);
        szMaterial = about.at("Material");
        for (auto& s : about.at("spriteList")) {
            // A number that is left out counts as 0. A sprite without a name throws instead, and
            // the catch gives up the whole atlas.
            auto n = [&s](const char* szKey) { return s.value(szKey, 0); };
            // The values are passed by position, so their order has to match UISpriteData.
            sprites.push_back({s.at("szSpriteName"), n("nX"), n("nY"), n("nWidth"), n("nHeight"), n("nBorderLeft"),
                               n("nBorderRight"), n("nBorderBottom"), n("nBorderTop"), n("nPaddingLeft"),
                               n("nPaddingRight"), n("nPaddingBottom"), n("nPaddingTop")});
        }
    } catch (const nlohmann::json::exception&) { return fail("Invalid json file"); }
    auto pTexture = GetResource<Texture>(szName);
    if (!pTexture) return fail("Texture not found");
    auto pMaterial = GetResource<Material>(szMaterial);
    if (!pMaterial) return fail("Material not found");
    // This is the cached material and no copy, so whoever else loads it by name gets this texture
    // too.
    pMaterial->texture = pTexture;

    // The atlas is a component and needs an object to sit on. It is spawned only after all the
    // checks, so a failed load leaves no empty object behind.
    auto& object = SpawnPoolMgr::SpawnItem_EmptyGO(SpawnPoolMgr::m_szPoolName_Normal())->GetGameObject();
    object.name = szName;
    auto& atlas = object.Add<UIAtlas>();
    atlas.spriteMaterial = pMaterial;
    atlas.spriteList = std::move(sprites);
    return &atlas;
}
UIAtlas* ResourceMgr::GetUIAtlas(const std::string& szTheName) {
    auto* pStore = StoreFor(szTheName);
    if (!pStore) return nullptr;
    // The lookup adds an empty entry. If loading fails it stays empty, and the next call tries
    // again.
    auto& pAtlas = pStore->m_dicUIAtlasz[szTheName];
    if (!pAtlas) pAtlas = pStore->LoadUIAtlas(szTheName);
    return pAtlas;
}

const Template* ResourceMgr::GetTemplate(const std::string& szTheName) {
    auto pText = GetResource<ObjectTemplate>(szTheName);
    if (!pText) return nullptr;
    // StoreFor can't give null here, since the asset was just found through it.
    auto& store = *StoreFor(szTheName);
    // Keyed by the asset's own name, so requests in different letter case share one template. The
    // entry goes in before the template is made: if making it fails, it stays null, and later
    // calls return null without another try.
    auto [made, bIsNew] = store.templates.try_emplace(pText->name);
    if (bIsNew)
        Guard(pText->name, [&, &pMade = made->second] {
            pMade = MakeTemplate(pText->name, *pText->json, store.registry, [](auto& sz) { return GetResource(sz); });
        });
    return made->second.get();
}

std::shared_ptr<const nlohmann::json> ResourceMgr::GetPrefabInfo(const std::string& szTheName) {
    auto* pStore = StoreFor(szTheName);
    if (!pStore) return nullptr;
    auto& pNode = pStore->m_dicJSONNodez[szTheName];
    // A cached node skips the reading. Text that can't be parsed leaves the entry empty, so it is
    // read again next time.
    if (auto pText = pNode ? nullptr : Description(szTheName + "_TextAsset"))
        if (auto node = nlohmann::json::parse(pText->text, nullptr, false); !node.is_discarded())
            pNode = std::make_shared<nlohmann::json>(std::move(node));
    return pNode;
}
std::shared_ptr<TextAsset> ResourceMgr::GetPrefabInfoZF(const std::string& szTheName) {
    return StoreFor(szTheName) ? Description(szTheName + "_Binary") : nullptr;
}
void ResourceMgr::ClearPrefabInfo() {
    // Whoever still holds a node keeps it through the shared pointer.
    if (Instance() && Instance()->m_pStore) Instance()->m_pStore->m_dicJSONNodez.clear();
}

std::optional<Bytes> ResourceMgr::LoadSaveDataByte() {
    auto save = GetWorld().Service<PackerMgr>()->LoadInfoz("qorv.infoz", ENUM_INFOZ_TYPE::SAVEDATA);
    if (!save) DebugEx::LogWarning("ERR~~ qorv.bytes 없어!!");
    return save;
}

// -- Objects

GameObject* ResourceMgr::LoadPrefab(Transform* pTheParent, const std::string& szTheName) {
    // "" and "-" end here in silence; a template that can't be found is logged below.
    if (!StoreFor(szTheName)) return nullptr;
    auto* pTemplate = GetTemplate(szTheName);
    if (!pTemplate) {
        DebugEx::LogWarning("LoadPrefab Failed : Prefab not found");
        return nullptr;
    }
    auto& copy = Instance()->GetWorld().Instantiate(*pTemplate, pTheParent);
    // Without a parent the copy keeps the position and layer that its template gave it.
    if (pTheParent) {
        copy.transform.SetLocalPosition(kZero);
        copy.layer = pTheParent->GetGameObject().layer;
    }
    return &copy;
}

GameObject* ResourceMgr::Spawn(Transform* pTheParent, const std::string& szTheName, const std::string& szThePool) {
    if (!StoreFor(szTheName)) return nullptr;
    auto* pSpawned = SpawnPoolMgr::SpawnItem(szThePool, szTheName);
    if (!pSpawned) {
        DebugEx::LogWarning("Log LoadPrefab trnTempGO == null [{0}]", szTheName);
        return nullptr;
    }
    // An object from a pool may come with the pose and name of its last use, so these are set
    // anew.
    pSpawned->SetLocalRotation(kNoRotation);
    pSpawned->SetPosition(kZero);
    pSpawned->GetGameObject().name = szTheName;
    if (pTheParent) pSpawned->SetParent(pTheParent);
    return &pSpawned->GetGameObject();
}

// -- Windows

UI_Base* ResourceMgr::LoadUIPrefab(UIWidget* pTheParent, const std::string& szTheName, std::string_view szTheClass) {
    if (szTheClass.empty()) szTheClass = szTheName;
    auto fail = [&](const char* szWhy) {
        DebugEx::LogWarning("LoadUIPrefab Failed <{0}> : UIPrefab {1} [{2}]", szTheClass, szWhy, szTheName);
        return nullptr;
    };
    if (!pTheParent) return fail("requires parent object");
    auto* pClass = WindowTable::Find(szTheClass);
    // The class is looked up first, so that no template is built for a window that can't be made.
    // Both failures give the same message.
    auto* pTemplate = pClass ? GetTemplate(szTheName) : nullptr;
    if (!pTemplate) return fail("not found");

    // Windows are never used a second time, so they come from no pool. What the layout has put into the place, a badge
    // on a button, stays on top.
    auto& place = pTheParent->GetTransform();
    // Taken before the copy is made, so that the new window is not among them.
    const auto others = place.Children();
    auto& object = place.GetWorld().Instantiate(*pTemplate, &place);
    // Must come before the window class is added: Awake of a ScriptMatching looks up its widgets
    // under this name.
    object.name = szTheName;
    for (auto* pOther : others) {
        // Taking a child out and putting it back moves it behind the window in the order: [badge,
        // window] becomes [window, badge].
        pOther->SetParent(nullptr, false);
        pOther->SetParent(&place, false);
    }
    auto& window = pClass->Add(object);

    // All it needs comes as parameters, which are copied into the routine. Captures would live in
    // the lambda, which is gone when this function returns.
    constexpr auto waitingUIPrefabReady = [](Ref<Transform> place, Ref<UI_Base> ui) -> Routine {
        // Only z changes: a place at (10, 20, 0) waits at (10, 20, -4000) and comes back to z 0.
        // The wait also ends when the window is destroyed.
        place->SetLocalPosition({vec2(place->LocalPosition()), -4000});
        while (ui && !ui->m_bIsReady) co_await NextFrame();
        if (place) place->SetLocalPosition({vec2(place->LocalPosition()), 0});
    };
    // It has no owner, so the routines that a window stops at its end don't include this one, and
    // the place is still put back.
    place.GetWorld().routines.Start(nullptr, waitingUIPrefabReady(&place, &window));
    return &window;
}

Routine ResourceMgr::LoadUIPrefab_Async(std::shared_ptr<QorvRef<Ref<UI_Base>>> pOutRef, Ref<UIWidget> pTheParent,
                                        std::string szTheName) {
    pOutRef->value = LoadUIPrefab(pTheParent, szTheName);
    // The value may be null after a failure, so this flag and not the value tells that the load is
    // over.
    pOutRef->m_IsFinish = true;
    co_return;
}

UI_Base* ResourceMgr::LoadWindow(Transform* pTheParent, const std::string& szTheName, std::string_view szTheClass) {
    // Passed on without a parent just to get the usual warning and null.
    if (!pTheParent) return LoadUIPrefab(nullptr, szTheName, szTheClass);
    auto& place = pTheParent->GetWorld().Create("Place", pTheParent);
    place.layer = pTheParent->GetGameObject().layer;
    auto& widget = place.Add<UIWidget>();
    widget.SetAnchor(pTheParent);
    auto* pWindow = LoadUIPrefab(&widget, szTheName, szTheClass);
    // The window learns which place was made for it alone. If there is no window, the place is
    // destroyed, so that nothing empty stays below the parent.
    if (pWindow)
        pWindow->m_pOwnPlace = &place;
    else
        place.world.Destroy(&place);
    return pWindow;
}

void ResourceMgr::ApplyUIInfoz(GameObject& o) {
    // Two names are at work: the template's name decides whether there is anything to do, and the
    // object's own name finds its records in the list.
    auto* pStore = StoreFor(TemplateName(o));
    if (!pStore || !pStore->m_UIList) return;
    auto& objects = pStore->m_UIList->GetUIObject(o.name);
    if (!objects.empty()) ApplyTemplate(o, objects, pStore->registry, {GetFont, GetUIAtlas, GetSprites});
}
}
