#pragma once

#include "tools/dialogs/MessageInputYesNoTool.h"

namespace orvanta {

class AddMessageInputToolHelper {
public:
    explicit AddMessageInputToolHelper(Factory<MessageInputYesNoTool>& tools) : _tools(tools) {}
    // It opens the dialog that asks for a text, in place of the tool's present child.
    Ref<MessageInputYesNoTool> AddMessageInputTool(ToolBase& tool, MessageInputOptions options);

private:
    Factory<MessageInputYesNoTool>& _tools;
};

} // namespace orvanta
