/*
 * Keeps one instantiated model for each code and hands the same one out until it is hidden. Both
 * ways of loading look into the shared map first, then pick a template by category and store the
 * copy made from it. They differ in the source: one asks the ResourcesManager at once, the other
 * waits for the ObjectsPool. Hiding takes an icon out of the map before its object goes to the
 * pool, so a later load builds a new one.
 */
#include "ui/shop/ShopItemIconCollection.h"

#include "assets/resources/ResourcesManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/LODScript.h"
#include "tools/chain/ToolBase.h"
#include "ui/forms/FormUtility.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

static bool IsOther(ShopCategory category) {
    return category == ShopCategory::Supply || category == ShopCategory::Shield;
}

ShopItemIconCollection::Icon ShopItemIconCollection::SearchStoredIcon(const std::string& code) {
    const Icon* stored = icons.Find(code);
    // An entry can outlive its object. Such an empty handle is dropped here, so that the code is
    // free when a new icon is added.
    if (stored && *stored) return *stored;
    icons.Remove(code);
    return nullptr;
}

ShopItemIconCollection::Icon ShopItemIconCollection::GetNewIconByObj(const std::string& code, const Icon& model) {
    // Nothing is stored for a missing model, so the next load searches again.
    if (!model) return nullptr;
    SceneObject* icon = SceneObject::Instantiate(*model);
    if (icon->GetComponent<LODScript>()) FormUtility::PrepareForGuiRenderer(icon, nullptr, false);
    if (auto* controller = icon->GetComponent<EffectsControllerBase>())
        EffectsControllerBaseHelper::AfterInstantiate(controller, nullptr, true);
    icons.Add(code, icon);
    return icon;
}

ShopItemIconCollection::Icon ShopItemIconCollection::Load(const std::string& code, ShopCategory category,
                                                          const std::string& version) {
    // The map goes by the code alone. A stored icon is returned even if another category or
    // version is asked for.
    if (const Icon stored = SearchStoredIcon(code)) return stored;
    ResourcesManager& resources = *StaticDependenciesHolder::ResourcesManager;
    if (IsOther(category)) return GetNewIconByObj(code, resources.FindTemplateForOtherObj(code, version));
    if (category == ShopCategory::Decorations)
        return GetNewIconByObj(code, resources.FindTemplateForDecorObj(code, version));
    const Icon model = resources.FindTemplateForShopItemObj(code, version);
    // Goods without a model made for the shop show the object itself.
    return GetNewIconByObj(code, model ? model : resources.FindTemplateForObject(code, version));
}

// The texts are taken by value because the coroutine still reads them after it has waited, when
// the caller's own may be gone.
Task<ShopItemIconCollection::Icon> ShopItemIconCollection::LoadAsync(std::string code, ShopCategory category,
                                                                     std::string version,
                                                                     CancellationToken cancellation,
                                                                     Callback<void(Icon)> cb) {
    // A stored icon needs no waiting and is returned even to a caller who has cancelled.
    Icon icon = SearchStoredIcon(code);
    if (!icon) {
        ObjectsPool& pool = ObjectsPool::instance();
        const auto atPath = [&](std::string_view folder, std::string_view postfix) {
            return pool.request_obj_async(ResourcesManager::GetTemplatePath(folder, code, version, postfix), "",
                                          ObjectPrefabType::Unknown);
        };
        Icon model;
        if (category == ShopCategory::Decorations) {
            model = co_await pool.request_obj_async(code, version, ObjectPrefabType::Decor);
        } else if (IsOther(category)) {
            model = co_await atPath(ResourcesManager::OtherFolderName, "");
        } else {
            model = co_await atPath(ResourcesManager::ShopItemsFolderName, "shop_item");
            if (!model) model = co_await pool.request_obj_async(code, version, ObjectPrefabType::MapObject);
        }
        // Another one may have asked for it meanwhile.
        if (!cancellation.IsCancelled()) icon = SearchStoredIcon(code);
        // After a cancellation nothing is instantiated, as nobody would be there to hide it. The
        // result is then empty.
        if (!icon && !cancellation.IsCancelled()) icon = GetNewIconByObj(code, model);
    }
    // Called with an empty icon too, when there is no model or the load was cancelled.
    cb(icon);
    co_return icon;
}

void ShopItemIconCollection::HideIconInternal(const Icon& icon) {
    if (!icon) return;
    // Controllers on inactive children are released as well, before the object itself is disabled.
    for (auto* controller : icon->GetComponentsBelow<EffectsControllerBase>(Search::WithInactive))
        EffectsControllerBaseHelper::OnRelease(controller);
    ObjectsPool::instance().disable_obj(icon.Get(), ObjectPrefabType::Bubble, true);
}

void ShopItemIconCollection::HideIcon(const Icon& icon) {
    for (const auto& [code, stored] : icons) {
        if (stored != icon) continue;
        // The code is copied, since the reference belongs to the entry being removed. The loop
        // must end right after, as the map has changed under it.
        icons.Remove(std::string(code));
        break;
    }
    // Runs even for an icon that the map does not hold.
    HideIconInternal(icon);
}

void ShopItemIconCollection::Clear() {
    // The map is emptied first, so it holds none of these icons while they are being released.
    for (const auto& [code, icon] : std::exchange(icons, {})) HideIconInternal(icon);
}

static const RegisteredService<ShopItemIconCollection> service;

} // namespace orvanta
