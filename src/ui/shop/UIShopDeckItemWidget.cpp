/*
 * Hands out shop tiles by class name and takes them back for reuse. A request first goes through
 * WidgetClassOf, which lets a page swap the class, then takes an idle tile or copies the template
 * that SetPrefab stored under that name. The tile is filled, moved under the layout and listed as
 * visible until ReturnWidgets switches it off and queues it.
 */
#include "ui/shop/UIShopDeckItemWidget.h"

#include "engine/base/ClassInfo.h"
#include "engine/base/Error.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIShopDeckItemWidget> registered;
static const Registered<UIShopDeckItemWidgetNew> registeredNew;

UIShopDeckItemWidget::~UIShopDeckItemWidget() = default;
UIShopDeckItemWidgetNew::~UIShopDeckItemWidgetNew() = default;

// The key is the runtime class of the prefab, so a second prefab of the same class replaces the
// first.
void UIShopDeckItemWidget::SetPrefab(UIScrollItem& prefab) {
    _prefabs.insert_or_assign(std::string(ClassInfo::Of(prefab).Name()), &prefab);
}

UIScrollItem& UIShopDeckItemWidget::GetWidget(std::string_view className) {
    std::deque<Handle<UIScrollItem>>& idle = _pool[std::string(className)];
    Handle<UIScrollItem> widget;
    if (idle.empty()) {
        const auto prefab = _prefabs.find(className);
        if (prefab == _prefabs.end() || !prefab->second)
            throw InvalidOperationError("No template for " + std::string(className));
        widget = SceneObject::Instantiate(*prefab->second);
    } else {
        widget = idle.front();
        idle.pop_front();
    }
    widget->GetSceneObject().SetActive(true);
    _visibleWidgets.push_back(widget);
    return *widget;
}

UIScrollItem& UIShopDeckItemWidget::Add(SupplySectionItems section, std::string_view className,
                                        const Ref<IScrollItemData>& data, RectTransform& layout) {
    UIScrollItem& widget = GetWidget(WidgetClassOf(section, className));
    widget.RefreshBase(data);
    widget.GetTransform().SetParent(&layout, false);
    widget.GetTransform().SetLastSibling(); // One that is used again may have stood elsewhere in this layout.
    return widget;
}

void UIShopDeckItemWidget::ReturnWidgets() {
    // std::exchange empties the list before the loop, so a repeated call queues nothing twice.
    // Tiles join at the back while GetWidget takes from the front, which makes the pool a plain
    // queue.
    for (const Handle<UIScrollItem>& widget : std::exchange(_visibleWidgets, {})) {
        if (!widget) continue;
        widget->GetSceneObject().SetActive(false);
        _pool[std::string(ClassInfo::Of(*widget).Name())].push_back(widget);
    }
}

// The class asked for matters only in the default branch: pass_tokens keeps it, while minerals
// gives UISupplyItemWidgetNew whatever was asked.
std::string_view UIShopDeckItemWidgetNew::WidgetClassOf(SupplySectionItems section, std::string_view asked) const {
    switch (section) {
    case SupplySectionItems::containers:
        return "UIContainerItemWidgetNew";
    case SupplySectionItems::gold_ore:
    case SupplySectionItems::minerals:
    case SupplySectionItems::uranium:
        return "UISupplyItemWidgetNew";
    case SupplySectionItems::deduva:
        return "UIDeduvaItemWidgetNew";
    case SupplySectionItems::rubin:
        return "UIRubinWidgetNew";
    case SupplySectionItems::special_offers:
        return "UISpecialOffersItemWidgetNew";
    case SupplySectionItems::store_subscriptions:
        return "UIVipSubscriptionMvvmWidget";
    default:
        return asked;
    }
}

} // namespace orvanta
