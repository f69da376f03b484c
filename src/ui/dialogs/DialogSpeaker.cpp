/*
 * Shows the engineer's picture each frame while the other picture is unset or its own object is
 * switched off.
 */
#include "ui/dialogs/DialogSpeaker.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "ui/forms/Shown.h"

namespace orvanta {

static const Registered<DialogSpeaker> registered;

DialogSpeaker::~DialogSpeaker() = default;

void DialogSpeaker::OnFrame() {
    SetShown(Engineer, !Thing || !Thing->GetSceneObject().ActiveSelf());
}

} // namespace orvanta
