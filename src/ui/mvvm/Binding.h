#pragma once
// What ties a view, a callback or a list view to one member of the view model that a holder carries at the moment.
// Whenever the holder gets another view model, the binding looks the member up anew and tells its component.

#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModelHolderBase.h"
#include "ui/mvvm/ViewModelList.h"

namespace orvanta {

struct BindableMethod;

struct BindingParameters { // asset fields of every view
    explicit BindingParameters(bool toCollection = false) : ToCollection(toCollection) {}
    Handle<ViewModelHolderBase> ModelHolderBase;
    std::string Target; // the member's name
    bool ToCollection;  // for tools that offer members to choose from
};
BOOST_DESCRIBE_STRUCT(BindingParameters, (), (ModelHolderBase, Target, ToCollection))
using ScrollItemDataBindingParameters = BindingParameters; // for views inside scroll items

class Binding : public RefCounted {
public:
    explicit Binding(BindingParameters parameters);
    ~Binding() override;
    void Start();           // a component's one call. Throws when it cannot be bound: then it never will be
    virtual void Dispose(); // nobody has to: a binding ends with its holder

protected:
    virtual void Bind() = 0;
    virtual void Unbind() = 0;
    virtual void OnModelChanged() = 0;

    const BindingParameters Parameters;

private:
    void HandleModelChanged();
};

class MemberBinding : public Binding { // what both kinds of member have in common
public:
    MemberBinding(BindingParameters parameters, BindingSource source);

protected:
    IProperty* FindMember(); // and keeps its view model alive
    [[noreturn]] void ThrowWrongKind() const;

private:
    Ref<IViewModel> _model;
    BindingSource _bindingSource;
};

template <class T> class ObjectBinding : public MemberBinding {
public:
    using MemberBinding::MemberBinding;

protected:
    void Bind() override {
        IProperty* member = FindMember();
        Property = dynamic_cast<T*>(member);
        if (member && !Property) ThrowWrongKind();
        Subscribe();
    }
    void Unbind() override { Unsubscribe(); }
    virtual void Subscribe() = 0;
    virtual void Unsubscribe() = 0;

    T* Property = nullptr;
};

class ValueBinding : public ObjectBinding<IValueProperty> {
public:
    using ObjectBinding::ObjectBinding;

protected:
    void Subscribe() override;
    void Unsubscribe() override;
};

template <class T> class PropertyBinding : public ValueBinding {
public:
    using ValueBinding::ValueBinding;
    Event<const T&> OnValueChanged; // once at the start, at every change, and after every change of the view model

    T Value() const { // T's default when there is nothing that could be one
        if (!Property) return T();
        if (auto* same = dynamic_cast<const orvanta::Property<T>*>(Property)) return same->Value();
        return untyped::Converted<T>(Property->UntypedValue());
    }
    void SetValue(const T& value) { // tells nobody
        if (Property) Property->SetUntypedValue(untyped::From(value));
    }

protected:
    void OnModelChanged() override {
        if (OnValueChanged.HasHandlers()) OnValueChanged(Value());
    }
};

// Passes on what a list tells. Item: what its collection gives out.
template <class Collection, class Item> class ListBinding : public ObjectBinding<Collection> {
public:
    using ObjectBinding<Collection>::ObjectBinding;
    Event<int32_t, bool> OnFocusItemEvent;
    Event<ICollectionProperty*, const CollectionChangedArgs&> OnCollectionChangedEvent;
    Event<> OnModelChangedEvent; // once at the start, too: who shows the list builds it anew

    Ref<Item> operator[](int32_t index) const { return this->Property ? this->Property->Item(index) : Ref<Item>(); }
    int32_t Count() const { return this->Property ? this->Property->Count() : 0; }
    void FocusItem(int32_t index, bool smooth) {
        if (this->Property) this->Property->FocusItem(index, smooth);
    }

protected:
    void OnModelChanged() override { OnModelChangedEvent(); }
    void Subscribe() override {
        if (!this->Property) return;
        this->Property->OnFocusItemEvent.Add(this, &ListBinding::HandleFocus);
        this->Property->CollectionChanged.Add(this, &ListBinding::HandleChange);
    }
    void Unsubscribe() override {
        if (!this->Property) return;
        this->Property->OnFocusItemEvent.Remove(this, &ListBinding::HandleFocus);
        this->Property->CollectionChanged.Remove(this, &ListBinding::HandleChange);
    }

private:
    void HandleFocus(int32_t index, bool smooth) { OnFocusItemEvent(index, smooth); }
    void HandleChange(ICollectionProperty* sender, const CollectionChangedArgs& args) {
        OnCollectionChangedEvent(sender, args);
    }
};
using ViewModelListBinding = ListBinding<IViewModelCollection, IViewModel>;
using ScrollItemDataListBinding = ListBinding<IScrollItemDataCollection, IScrollItemData>;

class MethodBinding : public Binding { // lets a callback call a function of the view model
public:
    using Binding::Binding;

protected:
    void Bind() override;
    void Unbind() override;
    void OnModelChanged() override { Bind(); }
    void Call(std::span<const Value> arguments); // nothing when there is no such function
    virtual bool Fits(const BindableMethod& method) const = 0;

private:
    Ref<IViewModel> _model;
    const BindableMethod* Action = nullptr;
};

class CommandBinding : public MethodBinding {
public:
    using MethodBinding::MethodBinding;
    void Execute() { Call({}); }

protected:
    bool Fits(const BindableMethod& method) const override;
};

bool TakesOne(const BindableMethod& method, const std::type_info& type, bool isObject);

template <class T> class CommandBindingOf : public MethodBinding { // with one argument; a component as a pointer
public:
    using MethodBinding::MethodBinding;
    void Execute(const T& value) {
        if constexpr (std::is_pointer_v<T>)
            Call(std::array{Value(Ref(value))});
        else
            Call(std::array{untyped::From(value)});
    }

protected:
    bool Fits(const BindableMethod& method) const override {
        return TakesOne(method, typeid(T), std::is_pointer_v<T> || std::is_same_v<T, Value> || untyped::isObject<T>);
    }
};

} // namespace orvanta
