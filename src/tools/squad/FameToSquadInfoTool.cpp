#include "tools/squad/FameToSquadInfoTool.h"

#include "config/texts/UIFormUserProfileConstants.h"
#include "features/profile/UserProfileData.h"
#include "tools/chain/ToolForms.h"
#include "ui/dialogs/UIFormInvariantContentGui.h"
#include "ui/squad/UIFameToSquadInfoWidget.h"

namespace orvanta {

FameToSquadInfoTool::FameToSquadInfoTool(MapView* view, Ref<UserProfileData> data)
    : ToolBase(view)
    , _data(std::move(data)) {}

FameToSquadInfoTool::~FameToSquadInfoTool() = default;

void FameToSquadInfoTool::AddAllForms() {
    ShowFormModal<UIFormInvariantContentGui>([this](UIFormInvariantContentGui& form) {
        Subscribe(form.OnCloseEvent, [this](const UIEventArgs&) { Destroy(false); });
        form.SetTitle(GlobalConstants::UIFormUserProfileConstants::FormFameToSquadTitle);
        form.CreateInvariantContentObject<UIFameToSquadInfoWidget>(Owned(this,
                                                                         [this](UIFameToSquadInfoWidget* content) {
                                                                             if (!content) return Destroy(false);
                                                                             content->Refresh(*_data);
                                                                         }),
                                                                   ToolCancellationToken());
    });
}

} // namespace orvanta
