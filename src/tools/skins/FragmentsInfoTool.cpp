#include "tools/skins/FragmentsInfoTool.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormFragmentsInfo.h"
#include "core/services/StaticDependenciesHolder.h"
#include "localisation/L10N.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/map/MapView.h"

namespace orvanta {

Ref<FragmentsInfoTool> FragmentsInfoTool::Create(MapView* view, ToolParams parameters) {
    return FactorySlot<FragmentsInfoTool>().Create(view, std::move(parameters));
}

void FragmentsInfoTool::AddAllForms() {
    ShowFormModal<UIFormMessageBox>([this](UIFormMessageBox& form) {
        std::string ways;
        for (int32_t way = 1; way <= 4; ++way)
            ways += Format("{0}. #O{1}## {2}\n", way, L10N::GetLocalizedL10NInfo(Format("ffi_title_info_{0}", way)),
                           L10N::GetLocalizedL10NInfo(Format("ffi_info_{0}", way)));
        form.SetMessage(ButtonsSetup::Yes, GlobalConstants::FormFragmentsInfo::Title.Text(), ways);
        form.SetupYesButtonText(GlobalConstants::DialogStrings::Ok.Text());
        Subscribe(form.YesClickEvent, &FragmentsInfoTool::Close);
        Subscribe(form.CloseClickEvent, &FragmentsInfoTool::Close);
    });
}

void FragmentsInfoTool::Destroy(bool stopAllJobs) {
    const Ref self(this);
    ToolBase::Destroy(stopAllJobs);
    std::exchange(_parameters.CompletedCallback, {})();
}

} // namespace orvanta
