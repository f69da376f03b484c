#pragma once

#include "model/world/DialogData.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class DialogsTool : public ToolBase { // It plays the lines of a story dialog.
public:
    struct Parameters {
        std::vector<Ref<DialogData>> Dialogs;
        bool Modal = false, DontDestroyOnAllDialogsCompleted = false, BlockRaycasts = false;
        float BacklayerAlpha = 0;
    };
    static Ref<DialogsTool> Create(MapView* view, Parameters parameters);
    bool HasBottomDialogs() const;
};

} // namespace orvanta
