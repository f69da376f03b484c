#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class SceneObject;
enum class ShopCategory : int32_t;

// Models that stand for the goods of the shop, one for each code. They stay until they are hidden or the shop closes.
class ShopItemIconCollection {
public:
    using Icon = Handle<SceneObject>;

    // None: there is no model, or nobody waits for it any more.
    Icon Load(const std::string& code, ShopCategory category, const std::string& version);
    Task<Icon> LoadAsync(std::string code, ShopCategory category, std::string version, CancellationToken cancellation,
                         Callback<void(Icon)> cb = {});
    void HideIcon(const Icon& icon);
    void Clear();

private:
    Icon SearchStoredIcon(const std::string& code);
    Icon GetNewIconByObj(const std::string& code, const Icon& model);
    static void HideIconInternal(const Icon& icon);

    OrderedMap<std::string, Icon> icons;
};

} // namespace orvanta
