#pragma once
// A value view is a small component that shows one property of the view model which its holder carries. Adding one
// takes its class, with the value's type and what it does with a value, and a registration line in its .cpp:
//
//     class AlphaView : public PartView<float, CanvasGroup> { // a number, shown on the CanvasGroup beside the view
//         void Show(CanvasGroup& group, const float& value) override { group.SetAlpha(value); }
//         BOOST_DESCRIBE_CLASS(AlphaView, (ValueView), (), (), ()) // and its own asset fields
//     };
//     static const Registered<AlphaView> alphaView;

#include "engine/scene/Component.h"
#include "ui/mvvm/Binding.h"

namespace orvanta {

class IValueTypeContainer { // for tools that offer properties to choose from
public:
    virtual ~IValueTypeContainer();
    virtual const std::type_info& ValueType() const = 0;
};

class ValueView : public Component, public IValueTypeContainer { // what views of all types share
public:
    ValueView();
    ~ValueView() override;
    orvanta::BindingParameters BindingParameters;

protected:
    bool HasViewModel() const;
    BindingSource Source() const;
    template <class Part> Part& Beside() const { // raises MissingObjectError when its element has no such component
        return *Handle<Part>(GetComponent<Part>());
    }

private:
    BOOST_DESCRIBE_CLASS(ValueView, (Component), (BindingParameters), (), ())
};

template <class T> class ValueViewBase : public ValueView {
public:
    const std::type_info& ValueType() const override { return typeid(T); }

    // Derived classes look up what they drive first: the binding delivers its first value inside this call.
    void OnCreate() override {
        _binding = New<PropertyBinding<T>>(BindingParameters, Source());
        _binding->OnValueChanged.Add(this, &ValueViewBase::OnValueChanged);
        _binding->Start();
    }
    void OnRemoved() override { Release(); }
    virtual void Release() {
        if (_binding) _binding->OnValueChanged.Remove(this, &ValueViewBase::OnValueChanged);
    }

protected:
    // At creation, mostly before there is a view model; at every change; after every change of the view model.
    virtual void OnValueChanged(const T& value) = 0;

private:
    Ref<PropertyBinding<T>> _binding;
};

template <class T> using ScrollItemDataValueViewBase = ValueViewBase<T>; // for views inside scroll items

enum class Heeds : uint8_t { ViewModel, Always }; // Always: also the default that comes without a view model

// Shows values on one component beside it. A view that heeds the view model leaves absent objects aside, too.
template <class T, class Part, Heeds heeds = Heeds::ViewModel> class PartView : public ValueViewBase<T> {
public:
    void OnCreate() override {
        _part = this->template GetComponent<Part>();
        ValueViewBase<T>::OnCreate();
    }

protected:
    virtual void Show(Part& part, const T& value) = 0;
    void OnValueChanged(const T& value) override {
        if (heeds == Heeds::ViewModel && !this->HasViewModel()) return;
        if constexpr (untyped::isObject<T> || (std::is_class_v<T> && std::is_constructible_v<bool, T>)) {
            if (!value) return;
        }
        Show(*_part, value);
    }
    const Handle<Part>& GetPart() const { return _part; }

private:
    Handle<Part> _part;
};

} // namespace orvanta
