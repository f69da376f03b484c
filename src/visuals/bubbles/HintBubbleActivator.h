/*
 * Gives an object a pooled bubble that floats over it. A derived class calls TakeBubble to get the
 * widget it wants to fill, and ReturnBubble when the bubble is no longer needed; removal of the
 * component returns it as well.
 */
#pragma once

#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/SceneObject.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/BubbleCanvases.h"
#include "visuals/bubbles/BubblesRotation.h"

namespace orvanta {

class HintBubbleActivator : public Component { // It keeps a bubble over its object.
protected:
    explicit HintBubbleActivator(const char* code, const char* layer = GlobalConstants::MainBubblesLayer)
        : _code(code)
        , _layer(layer) {}

    template <class Widget> Widget* TakeBubble() {
        // A bubble already held is used again, so TakeBubble can be called for each update. If the
        // pool gave none, the next call asks again.
        if (!_bubble)
            _bubble = ObjectsPool::instance().request_obj_instance(_code, "1", GetTransform().Position(), {},
                                                                   ObjectPrefabType::Bubble);
        Widget* widget = _bubble ? _bubble->GetComponent<Widget>() : nullptr;
        // A bubble that lacks the widget is still held, until ReturnBubble gives it back.
        if (!widget) {
            zoLog::Error(this, _bubble ? "RequestAndSetupHintBubble() -> _holder == null"
                                       : "RequestAndSetupHintBubble() -> _bubble == null");
            return nullptr;
        }
        StaticDependenciesHolder::BubbleCanvases->AttachBubble(*_bubble, _layer);
        if (auto* follower = _bubble->GetComponent<BubblesRotation>()) {
            follower->AutoScaling = true;
            follower->SetObjTransform(&GetTransform());
        }
        return widget;
    }

    SceneObject* Bubble() const { return _bubble.Get(); }

    void ReturnBubble() {
        // The handle is emptied first, so a second return, such as the one on removal, does
        // nothing.
        if (SceneObject* bubble = std::exchange(_bubble, {}).Get())
            ObjectsPool::instance().disable_obj(bubble, _code, "1", ObjectPrefabType::Bubble, /*forceDelete=*/true,
                                                /*dontChangeParent=*/true);
    }

    // A derived class that overrides this must call it too, or the bubble is not returned.
    void OnRemoved() override { ReturnBubble(); }

private:
    // Only the pointers are kept, so the strings must outlive this component, as literals do.
    const char *_code, *_layer;
    Handle<SceneObject> _bubble;
};

} // namespace orvanta
