/*
 * Declares a message box that takes in further widgets below its message, either above the buttons
 * or in the general holder. A widget is looked up by class under the chosen holder first, and only
 * when there is none is its template loaded and instantiated. Construct must have supplied the
 * resources manager before such a load.
 */
#pragma once

#include "assets/ResourcesManager.h"
#include "core/zoLog.h"
#include "engine/base/TypeName.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/UIForm.h"
#include "ui/mvvm/FormUtility.h"

namespace orvanta {

class Cost;
class UIIconValueCostCounter;

class UIFormMessageBox : public UIForm { // asks or tells: a message, up to three buttons, and what else is put into it
public:
    ~UIFormMessageBox() override;
    // Keeps a plain pointer without owning it, so the manager must outlive the loads of this box.
    void Construct(ResourcesManager& resourcesManager) { _resourcesManager = &resourcesManager; }

    Handle<RectTransform> InvariantContentHolder, InvariantContentHolderAboveButtons;
    Handle<UIIconValueCostCounter> YesButtonCounter;
    Handle<ZoFontStyle> EnoughResourcesButtonStyle, NotEnoughResourcesButtonStyle;

    // More content below the message: the widget of that class, loaded when there is none yet. None when it cannot be,
    // or is no longer wanted.
    template <class T> Task<Handle<T>> GetInvariantContentWidget(bool aboveButtons, CancellationToken token) {
        // Keeps the message box alive across the await, since the coroutine uses its members
        // afterwards.
        const Ref self(this);
        const Handle<RectTransform> holder = aboveButtons ? InvariantContentHolderAboveButtons : InvariantContentHolder;
        // Inactive widgets count too, so one that was merely hidden is used again and no second
        // copy is made.
        Handle<T> widget = holder->GetSceneObject().template GetComponentBelow<T>(Search::WithInactive);
        if (!widget) {
            const std::string name(TypeName<T>());
            const Handle<SceneObject> prefab = co_await _resourcesManager->FindTemplateForFormItemAsync(name, token);
            // The holder may have been destroyed during the load. The widget is still empty on
            // this path, so the caller gets none.
            if (token.IsCancelled() || !holder) co_return widget;
            if (!prefab) {
                zoLog::Error(this, "Prefab not found: " + name);
                co_return widget;
            }
            widget = FormUtility::InstantiateItem<T>(*prefab);
            if (!widget) {
                zoLog::Error(this, "Error widget instantiate: " + name);
                co_return widget;
            }
        }
        // Found and new widgets both pass here, so a widget found deeper down becomes a direct
        // child of the holder.
        widget->GetTransform().SetParent(&holder->GetTransform(), false);
        // Only the holder is switched on; a found widget that is itself inactive stays so until
        // the caller activates it.
        holder->GetSceneObject().SetActive(true);
        co_return widget;
    }
    void SetupYesButtonCost(const Ref<Cost>& cost, bool iconFromRight, TextAnchor counterAlignment,
                            bool checkEnoughResourcesFontStyle);
    // Returns a reference to a member, valid only as long as this message box.
    const Handle<ZoFontStyle>& GetStyle(const Cost& cost, bool checkEnoughResourcesFontStyle) const;

private:
    ResourcesManager* _resourcesManager = nullptr;
    BOOST_DESCRIBE_CLASS(UIFormMessageBox, (UIForm),
                         (InvariantContentHolder, InvariantContentHolderAboveButtons, YesButtonCounter,
                          EnoughResourcesButtonStyle, NotEnoughResourcesButtonStyle),
                         (), ())
};

} // namespace orvanta
