#pragma once

#include "engine/ui/UiBehaviour.h"
#include "ui/forms/UIActions.h"

namespace orvanta {

enum class UISounds : int32_t { none = 0, form = 1, button = 2 };
BOOST_DESCRIBE_ENUM(UISounds, none, form, button)

// The base of all widgets and, through UIForm, of all forms. They know nothing of the game: they offer actions, tools
// subscribe, and the element raises them when the player does something.
class UIBase : public UiBehaviour {
public:
    template <class T = UIEventArgs> using UIAction = orvanta::UIAction<T>;

    // Holds objects that are switched on and off together.
    struct LogicalGroup {
        std::string name;
        std::vector<Handle<SceneObject>> widgets;

        // Gives what was set last. The element's own operations leave it alone.
        bool Enabled() const { return _enabled; }
        void SetEnabled(bool enabled);
        void SetActive(bool active) const;

    private:
        bool _enabled = true;
        BOOST_DESCRIBE_CLASS(LogicalGroup, (), (name, widgets), (), ())
    };

    UIBase();
    ~UIBase() override;
    void OnStart() override;
    void MakeDefaultParts() override;

    // The debug console sets it, so that no element clips what lies below.
    static inline bool disableMasks = false;
    UISounds SoundTag = UISounds::none;
    UIAction<> LocalAnimationsSpeedChangedEvent;

    RectTransform& rectTransform() const { return Rectangle(); }
    // An unknown name does nothing.
    void EnableLogicalGroup(std::string_view name);
    void DisableLogicalGroup(std::string_view name);
    void EnableLogicalGroups(std::initializer_list<std::string_view> names);
    void DisableLogicalGroups(std::initializer_list<std::string_view> names);
    void EnableAllLogicalGroups();
    void DisableAllLogicalGroups();

    // It looks at the element itself and at all below, inactive ones too.
    RectTransform* GetTransformByName(std::string_view transformName) const;
    void PlaySound();
    // It changes all animated parts below.
    void ChangeILocalSpeedChangableItemsSpeed(float speed);
    // It serves contents that differ in what they are given.
    virtual void RefreshBase(std::span<const Value> parameters) {}
    // Whatever the element holds ends with its object.
    void Dispose() {}

    // Whether this element is active or not. Without arguments, handlers hear of the sender alone.
    void InvokeCallback(const Event<const UIEventArgs&>& handlers, const Ref<UIEventArgs>& args = {});
    void InvokeCallbackAnyState(const Event<const UIEventArgs&>& handlers, const Ref<UIEventArgs>& args = {}) {
        InvokeCallback(handlers, args);
    }

protected:
    // The panel lies behind the default parts.
    void ShowPanel(std::string_view picture);
    void InvokeUIAction(const UIAction<>& action, const Ref<UIEventArgs>& args = {}) {
        InvokeCallback(action.ActionReference(), args);
    }
    template <class T> void InvokeUIAction(const UIAction<T>& action, std::type_identity_t<T> args) {
        action.ActionReference()(std::move(args));
    }
    template <class... Args>
    void InvokeUIAction(const UIUniTaskAction<Args...>& action, std::type_identity_t<Args>... args) {
        action.Start(std::move(args)...);
    }
    template <class T> static bool GetFirstParam(std::span<const Value> parameters, T*& result) {
        result = parameters.empty() ? nullptr : parameters.front().AsObject<T>();
        return result != nullptr;
    }

private:
    // Gives the first group of that name, or none.
    const LogicalGroup* GetLogicalGroup(std::string_view name) const;

    std::vector<LogicalGroup> _logicalGroups;
    BOOST_DESCRIBE_CLASS(UIBase, (UiBehaviour),
                         (SoundTag, EnableLogicalGroup, DisableLogicalGroup, PlaySound,
                          ChangeILocalSpeedChangableItemsSpeed),
                         (), (_logicalGroups))
};

} // namespace orvanta
