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

    struct LogicalGroup { // objects that are switched on and off together
        std::string name;
        std::vector<Handle<SceneObject>> widgets;

        bool Enabled() const { return _enabled; } // as set last; the element's own operations leave it alone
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

    static inline bool disableMasks = false; // debug console: no element clips what lies below
    UISounds SoundTag = UISounds::none;
    UIAction<> LocalAnimationsSpeedChangedEvent;

    RectTransform& rectTransform() const { return Rectangle(); }
    void EnableLogicalGroup(std::string_view name); // an unknown name does nothing
    void DisableLogicalGroup(std::string_view name);
    void EnableLogicalGroups(std::initializer_list<std::string_view> names);
    void DisableLogicalGroups(std::initializer_list<std::string_view> names);
    void EnableAllLogicalGroups();
    void DisableAllLogicalGroups();

    // Itself, or any below, inactive ones too.
    RectTransform* GetTransformByName(std::string_view transformName) const;
    void PlaySound();                                       // the one that SoundTag names
    void ChangeILocalSpeedChangableItemsSpeed(float speed); // of all animated parts below
    // For contents that differ in what they are given.
    virtual void RefreshBase(std::span<const Value> parameters) {}
    void Dispose() {} // whatever it holds ends with its object

    // Whether this element is active or not. Without arguments, handlers hear of the sender alone.
    void InvokeCallback(const Event<const UIEventArgs&>& handlers, const Ref<UIEventArgs>& args = {});
    void InvokeCallbackAnyState(const Event<const UIEventArgs&>& handlers, const Ref<UIEventArgs>& args = {}) {
        InvokeCallback(handlers, args);
    }

protected:
    void ShowPanel(std::string_view picture); // behind its default parts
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
    const LogicalGroup* GetLogicalGroup(std::string_view name) const; // the first of that name, or none

    std::vector<LogicalGroup> _logicalGroups;
    BOOST_DESCRIBE_CLASS(UIBase, (UiBehaviour),
                         (SoundTag, EnableLogicalGroup, DisableLogicalGroup, PlaySound,
                          ChangeILocalSpeedChangableItemsSpeed),
                         (), (_logicalGroups))
};

} // namespace orvanta
