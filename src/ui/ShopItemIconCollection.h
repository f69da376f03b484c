#pragma once

#include "engine/base/Task.h"

namespace orvanta {

class SceneObject;
enum class ShopCategory : int32_t;

class ShopItemIconCollection { // models that stand for the goods of the shop, by code
public:
    using Icon = Handle<SceneObject>;
    Task<Icon> LoadAsync(std::string code, ShopCategory category, std::string version, CancellationToken cancellation,
                         Callback<void(Icon)> cb = {}); // none: there is no model
};

} // namespace orvanta
