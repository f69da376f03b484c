/*
 * Opens a window of command center levels, fills it shortly after it has opened, and sets the
 * player's own level whenever the list's scroll is refreshed. The texture helper is not owned, so
 * Destroy has to undo the pool size set for this window.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class CommandCenterProgressInfoViewModel;
class TextureDownloadHelper;

class CommandCenterProgressInfoTool : public ToolBase { // It shows what each level of the command center brings.
public:
    static Ref<CommandCenterProgressInfoTool> Create(MapView* view);
    CommandCenterProgressInfoTool(MapView* view, TextureDownloadHelper& textureDownloadHelper);
    ~CommandCenterProgressInfoTool() override;
    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    void OnFormOpened() { FillSoon().Forget(); }
    Task<> FillSoon();
    void OnScrollRefreshed();
    void Close() { Destroy(false); }

    TextureDownloadHelper& _textureDownloadHelper;
    Ref<CommandCenterProgressInfoViewModel> _viewModel;
};

} // namespace orvanta
