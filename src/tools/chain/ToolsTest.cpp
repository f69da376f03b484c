/*
 * Checks how a chain of tools reports its topmost tool, when the chain may be saved, and what
 * happens to it when the root is replaced. Each test starts with a as the child of root and with
 * the record of top changes emptied. After that the tests add, destroy or replace tools and
 * compare the top with what they expect.
 */
#include "tools/chain/Tools.h"

#include "model/rules/TestGame.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {
namespace {

class PlainTool : public ToolBase {
public:
    PlainTool() : ToolBase(nullptr, false) {}
};

class ToolsTest : public testing::Test {
protected:
    ToolsTest() {
        tools.TopToolChanged.Add([this](ToolBase* tool) { tops.push_back(tool); });
        root->AddChildTool(a).Forget();
        tools.RootTool = root;
        tools.SetNewTopTool(a);
        // The set-up itself moves the top, so the record is cleared to hold just what a test
        // causes.
        tops.clear();
    }
    ~ToolsTest() override { root->Destroy(false); }
    ManualTime time;
    TestGame game{"{}"};
    Tools tools{game.model, game.state};
    Ref<ToolBase> root = New<PlainTool>(), a = New<PlainTool>(), b = New<PlainTool>();
    std::vector<ToolBase*> tops;
};

} // namespace

TEST_F(ToolsTest, TheTopFollowsTheChain) {
    a->AddChildTool(b).Forget();
    EXPECT_EQ(tools.TopTool(), b);
    // The tool b goes with it.
    a->Destroy(false);
    EXPECT_EQ(tools.TopTool(), root);
    // Two entries, not three: b came on top, then root. The top never rests on a while the chain
    // is taken down.
    EXPECT_EQ(tops, (std::vector<ToolBase*>{b.get(), root.get()}));
    root->AddChildTool(New<PlainTool>()).Forget();
    EXPECT_EQ(tools.TopTool(), root->ChildTool());
}

TEST_F(ToolsTest, TheChainIsSavedAfterTheTutorialAndNotDuringAVisit) {
    game.LoadWorld("{}");
    tools.SaveHierarchy();
    EXPECT_FALSE(tools.HasSavedHierarchy());
    game.LoadWorld(R"({ "user": { "tutor": { "completed": 1 } } })");
    tools.SaveHierarchy();
    EXPECT_TRUE(tools.HasSavedHierarchy());
    game.state.AppState = AppState::Visit;
    // Outside a visit, a save without a root drops the saved chain, as the last lines show. The
    // chain kept here therefore proves that the visit stopped the save.
    tools.RootTool = nullptr;
    tools.SaveHierarchy();
    EXPECT_TRUE(tools.HasSavedHierarchy());
    game.state.AppState = AppState::Builder;
    tools.SaveHierarchy();
    EXPECT_FALSE(tools.HasSavedHierarchy());
}

TEST_F(ToolsTest, ANewRootEndsTheChainAndIsFollowed) {
    // The fixture's destructor will now destroy the new root, while former keeps the old one alive
    // for the checks.
    const Ref<ToolBase> former = std::exchange(root, New<PlainTool>());
    const Task<> changed = tools.ChangeRootTool(root, {});
    // Waits for at most 10 frames of 0.02, so a change that never finishes fails the checks
    // instead of hanging.
    for (int32_t i = 0; i < 10 && changed.IsPending(); ++i) time.RunFrame(0.02f);
    EXPECT_TRUE(former->IsDestroying() && a->IsDestroying());
    EXPECT_EQ(tools.RootTool, root);
    root->AddChildTool(b).Forget();
    EXPECT_EQ(tools.TopTool(), b);
}

} // namespace orvanta
