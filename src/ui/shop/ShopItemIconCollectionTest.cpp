/*
 * Checks that a code keeps one icon across both ways of loading, and gets a new one after hiding.
 * Frames are run by hand, because the asynchronous load needs them to finish.
 */
#include "ui/shop/ShopItemIconCollection.h"

#include "assets/resources/ResourcesManager.h"
#include "render/pools/ObjectsPool.h"
#include "tools/chain/ToolBase.h"
#include "ui/forms/UiFormsTest.h"
#include "visuals/bubbles/BubbleRotator.h"

namespace orvanta {

class ShopItemIconCollectionTest : public UiFormsTest {
protected:
    ShopItemIconCollectionTest() {
        StaticDependenciesHolder::ResourcesManager = Service<ResourcesManager>();
        // A reset of the pool would clear it.
        Service<UICamera>().BubbleRotator = nullptr;
    }
    ~ShopItemIconCollectionTest() override {
        // The pool is reset while the ResourcesManager is still in its holder.
        ObjectsPool::instance().reset(true);
        StaticDependenciesHolder::ResourcesManager.Clear();
    }
    Handle<SceneObject> Load(const std::string& code, CancellationToken token = {}) {
        const auto load = icons.LoadAsync(code, ShopCategory::Defences, "1", token);
        // Result() is read only after the task has ended; a load that never ends fails here.
        EXPECT_TRUE(FramesUntil([&] { return !load.IsPending(); }));
        return load.Result();
    }
    ShopItemIconCollection icons;
};

TEST_F(ShopItemIconCollectionTest, ACodeHasOneIconUntilItIsHidden) {
    // A building stands for itself.
    const Handle<SceneObject> icon = Load("40101");
    ASSERT_TRUE(icon);
    EXPECT_EQ(Load("40101"), icon);
    EXPECT_EQ(icons.Load("40101", ShopCategory::Defences, "1"), icon);
    EXPECT_FALSE(Load("nothing"));
    icons.HideIcon(icon);
    Frame();
    // After the frame the old handle is empty, so the next load cannot return it.
    EXPECT_FALSE(icon);
    EXPECT_TRUE(Load("40101"));
    const CancellationSource nobody = CancellationSource::Create();
    nobody.Cancel();
    // Cancelled before the load began, so no icon is made.
    EXPECT_FALSE(Load("90107", nobody.Token()));
}

} // namespace orvanta
