#pragma once

#include "engine/base/Event.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class EngineerData;
class EngineerDataViewModel;
class MessagesManager;
class UIFormEngineer;

class EngineerTool : public ToolBase { // the engineer says one thing after the other
public:
    EngineerTool(MapView* view, std::vector<Ref<EngineerData>> dialogs, bool modal,
                 bool dontDestroyOnAllDialogsCompleted, MessagesManager& messagesManager);
    ~EngineerTool() override;
    static bool AnyDialogIsActive() { return _activeCount > 0; }

    Event<const std::string&> MessageDisplayedEvent; // the id of what the player has closed
    void BackHandler() override;                     // as a touch, so that he is not told it again
    void Destroy(bool stopAllJobs) override;

protected:
    void Initialize() override;
    void AddAllForms() override;

private:
    void SetupForm(UIFormEngineer& form);
    void StartNextDialog();
    void OnContentChangedEventHandler(Component* content);
    void OnCompleteDialogEventHandler();

    inline static int32_t _activeCount = 0;
    const Ref<EngineerDataViewModel> _viewModel;
    std::deque<Ref<EngineerData>> _dialogs;
    const bool _modal, _dontDestroyOnAllDialogsCompleted;
    MessagesManager& _messagesManager;
};

} // namespace orvanta
