#pragma once

#include "ui/mvvm/ValueViewBase.h"
#include "ui/mvvm/views/ScrollViews.h"

namespace orvanta {

// One element that shows one of several blocks: each has a component class, and a template of that name. A block is
// made when it is first asked for, and kept.
class InvariantContent {
public:
    // None: there is no such template, the element is gone, or it shall show another block by now.
    Task<Handle<Component>> Show(Ref<Component> view, const ClassInfo* type);
    bool Shall(const ClassInfo* type) const { return _wanted == type; } // show that one, as asked last

private:
    Component* SwitchTo(const ClassInfo& type); // none: there is no such block yet
    std::vector<Handle<Component>> _items;
    const ClassInfo* _wanted = nullptr;
};

using ComponentParamEvent = WiredEvent<Ref<Component>>; // hands a component to listeners set on a template

class InvariantContentView : public PartView<const ClassInfo*, Transform, Heeds::Always> {
public:
    ComponentParamEvent OnContentChangedEvent;

private:
    void Show(Transform& element, const ClassInfo* const& value) override;
    Task<> ShowContent(const ClassInfo* type);
    InvariantContent _content;
    BOOST_DESCRIBE_CLASS(InvariantContentView, (ValueView), (OnContentChangedEvent), (), ())
};

struct InvariantContentParams : RefCounted {
    const ClassInfo* ContentType = nullptr;
    Callback<void(Component*)> OnContentChangedEvent;
};

class InvariantContentCallbackParamView : public PartView<Ref<InvariantContentParams>, Transform> {
public:
    using Params = InvariantContentParams;

private:
    void Show(Transform& element, const Ref<Params>& value) override;
    Task<> ShowContent(Ref<Params> value);
    InvariantContent _content;
    BOOST_DESCRIBE_CLASS(InvariantContentCallbackParamView, (ValueView), (), (), ())
};

} // namespace orvanta
