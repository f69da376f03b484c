// These two tools each show a window that only informs.

#include "assets/remote/TextureDownloadHelper.h"
#include "config/ConfigLoader.h"
#include "config/texts/FormAltarInfo.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "model/world/LibModel.h"
#include "scripting/lua/LuaHelper.h"
#include "tools/chain/ToolForms.h"
#include "tools/upgrade/AltarInfoTool.h"
#include "tools/upgrade/CommandCenterProgressInfoTool.h"
#include "ui/upgrade/CommandCenterProgressInfo.h"
#include "ui/zerg/AltarInfoViewModel.h"
#include "ui/zerg/UIFormAltarInfo.h"

namespace orvanta {

using ProgressTool = CommandCenterProgressInfoTool;

// Takes what the Lua function returns. BOOST_DESCRIBE_CLASS makes the member known by its name, so
// the name item is part of the agreement with the script; it is empty when no item came.
struct CommandCenterProgressInfoResult {
    std::optional<CommandCenterProgressInfoModel> item;
    BOOST_DESCRIBE_CLASS(CommandCenterProgressInfoResult, (), (item), (), ())
};

Ref<ProgressTool> CommandCenterProgressInfoTool::Create(MapView* view) {
    return FactorySlot<ProgressTool>().Create(view);
}

CommandCenterProgressInfoTool::CommandCenterProgressInfoTool(MapView* view,
                                                             TextureDownloadHelper& textureDownloadHelper)
    : ToolBase(view)
    , _textureDownloadHelper(textureDownloadHelper)
    , _viewModel(New<CommandCenterProgressInfoViewModel>()) {}

CommandCenterProgressInfoTool::~CommandCenterProgressInfoTool() = default;

void CommandCenterProgressInfoTool::AddAllForms() {
    constexpr int32_t texturesPoolSize = 60;
    ShowFormModal<UIFormCommandCenterProgressInfo>([this](UIFormCommandCenterProgressInfo& form) {
        // Set before the list can ask for pictures, since the model comes only in FillSoon;
        // Destroy puts the size back.
        _textureDownloadHelper.SetPoolSize(texturesPoolSize);
        Subscribe(form.FormOpenedEvent, &ProgressTool::OnFormOpened);
        Subscribe(_viewModel->OnCloseEvent, &ProgressTool::Close);
        Subscribe(_viewModel->OnScrollRefreshedEvent, &ProgressTool::OnScrollRefreshed);
        form.SetViewModel(_viewModel); // The cross works while the list is still to come.
    });
}

Task<> CommandCenterProgressInfoTool::FillSoon() {
    // Half a second of real time, whatever the game's time scale; a cancelled wait ends here
    // without touching the form.
    if (co_await Frame::Delay(0.5f, TimeKind::Real, ToolCancellationToken()).Quietly()) co_return;
    // The form may have gone during the wait, and a model would then have nowhere to be shown.
    if (!GetForm<UIFormCommandCenterProgressInfo>()) co_return Close();
    const auto result = Holder::LuaHelper->CallFunction<CommandCenterProgressInfoResult>(
        "zo.getColonizationProgressInfoData", LuaHelper::Twice(New<Dictionary>()));
    // Both a call without a result and a result without an item fall through to the error, which
    // closes the window rather than leave it empty.
    if (result && result->item) co_return _viewModel->SetModel(*result->item);
    zoLog::Error(this, "GetCommandCenterProgressInfo is null");
    Close();
}

void CommandCenterProgressInfoTool::OnScrollRefreshed() {
    // Read at each refresh, so a level gained while the window is open counts from the next one
    // on.
    _viewModel->SetCurrentCommandCenterLevel(Holder::LibModel->GetCommandCenterLevel());
}

void CommandCenterProgressInfoTool::Destroy(bool stopAllJobs) {
    ToolBase::Destroy(stopAllJobs);
    // The helper outlives the tool, so its pool is emptied and its size restored once the base has
    // run.
    _textureDownloadHelper.Clear();
    _textureDownloadHelper.RestorePoolSize();
}

// ---- The altar

Ref<AltarInfoTool> AltarInfoTool::Create(MapView* view) {
    return FactorySlot<AltarInfoTool>().Create(view);
}

AltarInfoTool::AltarInfoTool(MapView* view, ConfigLoader& configLoader)
    : ToolBase(view)
    , _configLoader(configLoader)
    , _viewModel(New<AltarInfoViewModel>()) {}

AltarInfoTool::~AltarInfoTool() = default;

void AltarInfoTool::AddAllForms() {
    ShowFormModal<UIFormAltarInfo>([this](UIFormAltarInfo& form) {
        // Unlike the other window, this one hands over its view model only in Fill, so the form
        // has none from here until it has opened.
        Subscribe(form.FormOpenedEvent, &AltarInfoTool::Fill);
        Subscribe(_viewModel->OnCloseEvent, &AltarInfoTool::Close);
    });
}

static Ref<AltarInfoItemModel> AltarRowOf(const Dictionary* record) {
    const auto row = New<AltarInfoItemModel>();
    // The config text passes through GetAltarItemText, while the pictures stay ids.
    row->Text = GlobalConstants::FormAltarInfo::GetAltarItemText(DictionaryUtils::GetStringOrEmpty(record, "text"));
    row->MainImageId = DictionaryUtils::GetStringOrEmpty(record, "mainimage");
    row->LabelImageId = DictionaryUtils::GetStringOrEmpty(record, "labelimage");
    row->TopImageIds = DictionaryUtils::GetListOrEmpty(record, "topimages");
    row->BottomImageIds = DictionaryUtils::GetListOrEmpty(record, "bottomimages");
    return row;
}

void AltarInfoTool::Fill() {
    UIFormAltarInfo* form = GetForm<UIFormAltarInfo>();
    if (!form) return Close();
    AltarInfoModel model;
    // Without the section the list stays empty and the form still gets its model; with it, each
    // record gives one row in the section's own order, and the key is not used.
    if (const Dictionary* section = _configLoader.Section({"AltarInfo"}))
        for (const auto& [key, record] : *section) model.Items.push_back(AltarRowOf(record.AsDictionary()));
    form->SetViewModel(_viewModel);
    _viewModel->SetModel(std::move(model));
}

} // namespace orvanta
