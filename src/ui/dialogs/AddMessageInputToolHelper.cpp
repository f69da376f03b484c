/*
 * Creates a dialog, gives it its options and attaches it to a tool as a child.
 */
#include "ui/dialogs/AddMessageInputToolHelper.h"

#include "engine/base/Container.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

Ref<MessageInputYesNoTool> AddMessageInputToolHelper::AddMessageInputTool(ToolBase& tool, MessageInputOptions options) {
    const Ref<MessageInputYesNoTool> dialog = _tools.Create();
    dialog->Init(std::move(options));
    // The attaching is not awaited, so the caller gets the dialog at once.
    tool.AddChildTool(dialog).Forget();
    return dialog;
}

static const RegisteredService<AddMessageInputToolHelper> service;

} // namespace orvanta
