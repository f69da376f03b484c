/*
 * Checks how templates find their addresses, how units and their parts are looked up by name, and
 * how ResourcesManager builds paths and maps folders to types. The cases lean on duplicates, taken
 * names and empty versions, where the outcome is least obvious.
 */
#include "assets/prewarm/PrewarmDataHolder.h"

#include "assets/resources/ResourcesManager.h"

namespace orvanta {
namespace {

TEST(PrewarmDataHolderTest, ATemplateKnowsWhereItIsLoadedFrom) {
    PrewarmTemplate soldier;
    soldier.Type = ObjectPrefabType::Unit;
    soldier.Name = "u12";
    soldier.Path = "u10";
    EXPECT_EQ(soldier.RealAddress(), "Units/u12");
    // From here Path replaces Name in the real address; Address, checked last, still goes by Name.
    soldier.Mapping = true;
    EXPECT_EQ(soldier.RealAddress(), "Units/u10");
    soldier.Path = "Skins/u10";
    EXPECT_EQ(soldier.RealAddress(), "Skins/u10");
    EXPECT_EQ(soldier.Address(), "Units/u12");
}

TEST(PrewarmDataHolderTest, UnitsAndTheirPartsByName) {
    const Ref<PrewarmDataHolder> holder = New<PrewarmDataHolder>();
    holder->Add("205").Add("wall", "walls/wall");
    holder->Add("205").AddSound("boom", false);
    ASSERT_EQ(holder->Units.size(), 1u);
    PrewarmUnit& unit = holder->Units.front();
    // The name is known, so the second path must not replace the first.
    unit.Add("wall", "elsewhere");
    EXPECT_EQ(unit.Find("wall")->Path, "walls/wall");
    unit.Add("gate", "gate");
    unit.RenameTemplate("wall", "gate");
    EXPECT_TRUE(unit.Contains("wall")) << "that name is taken";
    unit.RenameTemplate("wall", "tower");
    EXPECT_TRUE(unit.Contains("tower"));
    unit.RemoveSound("boom");
    EXPECT_FALSE(unit.ContainsSound("boom"));

    // A second unit has the same name.
    holder->Units.push_back(unit);
    // The append may have moved the elements, so the reference unit is not used from here on.
    holder->Units.back().Comment = "later";
    // The append went past Add, so only this call brings the second unit into the index.
    holder->OnAfterDeserialize();
    EXPECT_EQ(holder->GetUnit("205")->Comment, "later");
    EXPECT_FALSE(holder->Contains("206"));
}

TEST(ResourcesPathTest, FoldersCodesAndVersions) {
    using M = ResourcesManager;
    EXPECT_EQ(M::GetTemplatePath("Units/", "u12"), "Units/u12");
    EXPECT_EQ(M::GetTemplatePath("Units/", "u12", "3"), "Units/u12.3");
    EXPECT_EQ(M::GetTemplatePath("ShopItems/", "5", "2", "shop_item"), "ShopItems/5.2.shop_item");
    // An empty version keeps its dot when a suffix follows, so the suffix stays the third part.
    EXPECT_EQ(M::GetTemplatePath("ShopItems/", "5", "", "shop_item"), "ShopItems/5..shop_item");
    EXPECT_EQ(M::GetFolderByType(ObjectPrefabType::Destroyed), "Effects/");
    EXPECT_EQ(M::GetFolderByType(ObjectPrefabType::Environment), "");
    EXPECT_EQ(M::GetTypeByFolder("Other/"), ObjectPrefabType::Backlayer);
    // Case matters: "units/" is not taken for "Units/".
    EXPECT_EQ(M::GetTypeByFolder("units/"), ObjectPrefabType::Effect);
}

} // namespace
} // namespace orvanta
