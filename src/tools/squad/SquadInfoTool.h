#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/squad/UIFormSquadInfo.h"

namespace orvanta {

class SquadInfoTool : public ToolBase { // shows any squad, and is where one joins it, or changes one's own
public:
    struct Options {
        Ref<SquadInfo> Squad; // none: it is loaded
        int32_t SquadId = -1;
        UIFormSquadInfo::Mode Mode = UIFormSquadInfo::Mode::View;
        UIFormSquadInfo::ContentType Content = UIFormSquadInfo::ContentType::Members;
        std::optional<int32_t> TournamentId;
        bool TournamentMode = false, HallOfFameInfo = false;
    };

    static Ref<SquadInfoTool> Create(MapView* view, int32_t squadId);
    static Ref<SquadInfoTool> Create(MapView* view, Options options);
    static Ref<SquadInfoTool> GetTool(MapView* view, const Value& data); // from what Save gave; may be none
    SquadInfoTool(MapView* view, Options options);
    ~SquadInfoTool() override;

    Value Save() override;
    void Destroy(bool stopAllJobs) override;

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddAllForms() override;

private:
    using Form = UIFormSquadInfo;

    void SetupForm(Form& form);
    void Load();
    void Loaded(const Ref<SquadInfo>& squad, std::optional<int32_t> tournamentId);
    void RefreshOnlines();
    void UpdateSquadInfo();
    void UpdateJoinButton(Form& form) const;
    void CloseClicked() { Destroy(/*stopAllJobs=*/false); }
    void VisitHandler(std::string name);
    void ProfileHandler(std::string name);

    void JoinClicked();
    void GreyJoinClicked(); // tells who is in a squad already
    void ProcessJoinSquad();
    void SetRequestSent();
    void SaveClicked();
    void ProcessSavingSettings();
    bool HasHall(); // false: tells what is missing
    void Tell(std::string title, std::string text);
    void WaitBehindBox(std::string_view text);
    Task<> WaitForOurSquad(CancellationToken token);
    void ServerHasRefused();

    void AddToFavourites() { SetFavourite(true); }
    void RemoveFromFavourites() { SetFavourite(false); }
    void SetFavourite(bool isFavourite);

    Ref<SquadInfo> _squadInfo; // none until it is loaded
    const int32_t _squadId;
    const Options _options;
    RunSlot _ourSquadInfoLoadingJob;
};

} // namespace orvanta
