/*
 * Registers the click components through one static object each, and holds the destructor of
 * SpriteTrigger, which its class only declares.
 */
#include "ui/mvvm/views/ClickCallbacks.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<SpriteTrigger> spriteTrigger;
static const Registered<UITriggerOnClickCallback> uiTriggerOnClickCallback;
static const Registered<UITriggerOnClickWithSenderCallback> uiTriggerOnClickWithSenderCallback;
static const Registered<SpriteTriggerOnClickWithSenderCallback> spriteTriggerOnClickWithSenderCallback;
static const Registered<ButtonOnClickWithSenderCallback> buttonOnClickWithSenderCallback;

SpriteTrigger::~SpriteTrigger() = default;

} // namespace orvanta
