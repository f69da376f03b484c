/*
 * Turns one entry of a saved chain, a class and its data, back into a tool. The class is compared
 * with a fixed list, and the matching line makes the tool through a factory or through a function
 * of its own. Tools::RestoreHierarchy calls this for one entry after another, from the root on,
 * and links or sets up the result itself. A class without a line here cannot be restored.
 */
#include "tools/chain/Tools.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/Container.h"
#include "features/squadwar/SquadWarHelper.h"
#include "tools/battle/LastAttacksTool.h"
#include "tools/battle/ScanAndHistoryTool.h"
#include "tools/campaign/AsteroidSelectTool.h"
#include "tools/campaign/AsteroidsCampaignTool.h"
#include "tools/campaign/AsteroidsRuzozCampaignTool.h"
#include "tools/campaign/ChangeAsteroidTool.h"
#include "tools/campaign/InvasionCampaignTool.h"
#include "tools/chain/ToolBase.h"
#include "tools/chat/FullScreenChatTool.h"
#include "tools/friends/FriendsTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/inbox/InboxTool.h"
#include "tools/layouts/BaseEditorTool.h"
#include "tools/leaderboards/TopTool.h"
#include "tools/replay/TVTool.h"
#include "tools/settings/SettingsTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "tools/squad/SquadTool.h"
#include "tools/squadwar/SquadWarInfoTool.h"
#include "tools/squadwar/SquadWarMemberEditTool.h"
#include "tools/squadwar/SquadWarTool.h"
#include "tools/squadwar/SquadWarV2Tool.h"
#include "views/map/MapView.h"

namespace orvanta {

Ref<ToolBase> Tools::RestoreTool(const ClassInfo& type, MapView* view, const Value& data) {
    // Compares addresses, so it needs a single ClassInfo for each class. A derived class does not
    // match the line of its base, and the order of the lines makes no difference.
    const auto is = [&](const ClassInfo& restorable) { return &type == &restorable; };
    // These keep nothing but the fact that they were open.
    if (is(ClassInfo::Of<MainBuilderTool>())) return Holder::MainBuilderToolFactory.Create(view);
    if (is(ClassInfo::Of<AsteroidsCampaignTool>())) return Holder::AsteroidCampaignToolFactory.Create(view);
    if (is(ClassInfo::Of<AsteroidsRuzozCampaignTool>())) return Holder::AsteroidsRuzozCampaignToolFactory.Create(view);
    if (is(ClassInfo::Of<SettingsTool>())) return Holder::SettingsToolFactory.Create(view);
    if (is(ClassInfo::Of<TVTool>())) return Holder::TvToolFactory.Create(view);

    // From here on the saved value is passed along as it is, so what a class writes in Save must
    // fit what its function here reads.
    if (is(ClassInfo::Of<orvanta::TopTool>())) return orvanta::TopTool::GetTool(view, data);
    if (is(ClassInfo::Of<ScanAndHistoryTool>())) return ScanAndHistoryTool::GetTool(view, data);
    if (is(ClassInfo::Of<SquadTool>())) return SquadTool::GetTool(view, data);
    if (is(ClassInfo::Of<FriendsTool>())) return FriendsTool::GetTool(view, data);
    if (is(ClassInfo::Of<InboxTool>())) return InboxTool::GetTool(view, data);
    if (is(ClassInfo::Of<SquadInfoTool>())) return SquadInfoTool::GetTool(view, data);
    if (is(ClassInfo::Of<SquadWarInfoTool>())) return SquadWarInfoTool::GetTool(view, data);
    if (is(ClassInfo::Of<FullScreenChatTool>())) return FullScreenChatTool::GetToolFromObject(view, data);
    if (is(ClassInfo::Of<BaseEditorTool>())) return BaseEditorTool::GetTool(view, data);
    if (is(ClassInfo::Of<AsteroidSelectTool>())) return AsteroidSelectTool::GetTool(view, data);
    // Both squad war classes are made by the same helper but by different functions, and the exact
    // comparison keeps them apart.
    if (is(ClassInfo::Of<SquadWarV2Tool>())) return SquadWarHelper::GetSquadWarV2Tool(view, data);
    if (is(ClassInfo::Of<SquadWarTool>())) return SquadWarHelper::GetSquadWarTool(view, data);
    if (is(ClassInfo::Of<LastAttacksTool>())) return LastAttacksTool::GetTool(view, data);
    if (is(ClassInfo::Of<SquadWarMemberEditTool>())) return SquadWarMemberEditTool::GetTool(view, data);
    if (is(ClassInfo::Of<InvasionCampaignTool>())) return InvasionCampaignTool::GetTool(view, data);
    if (is(ClassInfo::Of<ChangeAsteroidTool>())) return ChangeAsteroidTool::GetTool(view, data);
    // Ends the rebuilding at this entry. With root, A, X and B saved and X not listed, root and A
    // come back, and B is not tried. If the first entry is unknown, the present root stays
    // untouched.
    return nullptr;
}

} // namespace orvanta
