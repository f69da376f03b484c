/*
 * Checks the way from the text of kinds to loaded models, in two groups. The first writes a tiny
 * content folder with one family, one part and the kinds of the test, then loads the results
 * through the store and compares them with numbers worked out by hand. The second reads the
 * content of the game itself and looks for names claimed twice, things of the rules without
 * template or icon, models that log mistakes, guns that don't turn with their turret, and faces of
 * different colours in one plane. Both rely on the log staying empty where nothing is wrong.
 */
#include "assets/kinds/KindLibrary.h"

#include "assets/prewarm/PrewarmDataHolder.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Animation.h"
#include "engine/motion/AnimationClip.h"
#include "engine/scene/ContentTest.h"
#include "engine/scene/assets/BundleArchive.h"
#include "practice/PracticeCatalogue.h"
#include "practice/PracticeConfig.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {
namespace {

// Gives the tests a content folder with the part Gun and the family Tower, to which a test adds
// its own kinds. OpenWith writes all files before it opens the folder, and may be called again
// with other kinds. The kinds of the test go to Towers.kinds, so the line numbers in messages
// count from the start of the text passed in.
class KindLibraryTest : public ContentTest {
protected:
    void OpenWith(const std::string& kinds) {
        Write("shaders/Flat.shader", "level 0\nvertex\nvoid main() {}\nfragment\nvoid main() {}");
        Write("art/Own.material", R"({"Shader": "Flat"})");
        // The second box belongs to looks from 2 on, so the looks differ in their vertices. The
        // mirrored mark gives two shot points, at x .3 and -.3.
        Write("models/Shapes/Kit.shapes", "part Gun\nbox 2 1 2\njoint Barrel at 0 1 .5\nbox 1 1 1 at 0 1 0 from 2\n"
                                          "mark Shot at .3 1 2 mirror");
        // Levels 1 and 2 have the first look, and 3 and 4 the second. The family refers to a
        // Turret and an event without a listener, both of which must pass without a log line.
        Write("models/Kinds/Families.kinds", R"(
family Tower; folder MapObjects; suffix .1; levels 4; looks 1 3; material Own; set speed 30
  view BuildingViewController
  add ObjectPropertiesCommon {"ShotPoints": "$Shot*", "RotationTransform": "$Turret", // which Gun lacks
    "PropHolderBuilding": {"Class": "ObjectPropertiesScriptableObjectBuilding", "TurretAngleSpeed": $speed}}
  states Idle Attack; clip Idle 1 loop; clip Attack 2; key Barrel move.z 0 0 .5 -.2; key Turret turn.y 0 9
  event .5 NobodyListens)");
        Write("models/Kinds/Towers.kinds", kinds);
        Open();
    }
};

TEST_F(KindLibraryTest, OnlyTheLastViewBringsItsFamily) {
    // The family bears the name of the view that Tower brings, so Cannon gets its lamp, remains
    // and states. Laser names another view after that, and must get none of them.
    OpenWith("family BuildingViewController; node Lamp; leaves Fall Ruin; states on Model Off On\n"
             "  clip Off 1; clip On 1 then Off; key Lamp size 0 2\n"
             "Tower Cannon 10100; use Gun\nTower Laser 10200; use Gun; view EffectsControllerBase");
    const SceneObject *cannon = Resources::Load<SceneObject>("MapObjects/10101.1"),
                      *laser = Resources::Load<SceneObject>("MapObjects/10201.1");
    ASSERT_TRUE(cannon && laser);
    EXPECT_FALSE(laser->GetTransform().FindBelow("Lamp"));
    const auto* switcher = cannon->GetTransform().FindBelow("Model")->GetComponent<AnimatorViewController_OV_Wex>();
    ASSERT_TRUE(switcher);
    // State 1 is On, the second of "states on Model Off On", and its clip moves the Lamp of the
    // view's family.
    EXPECT_EQ(switcher->Desc->SpecialStateBind.at(1).StartClip->Curves().at(0).Path, "Lamp");
    // One is named by the code of a level and the other by the class: both forms come from the
    // same "leaves".
    EXPECT_TRUE(Resources::Exists("Effects/10103.1.destroy") && Resources::Exists("Effects/10100.destroyed.1"));
    EXPECT_FALSE(Resources::Exists("Effects/10200.destroyed.1"));
}

// An alien tower has a code of its own inside the class of another tower, and may stand before it in the files.
TEST_F(KindLibraryTest, AClassLeavesTheRuinOfItsOwnKind) {
    // Spike stands first and has single codes without a class. Were the kinds taken in one pass,
    // it would claim the names of class 10100 before Cannon.
    OpenWith("Tower Spike =10156 =10256; use Gun; leaves AlienFall AlienRuin\n"
             "Tower Cannon 10100; use Gun; leaves Fall Ruin Spent");
    // 10156 rounds down to 10100, which Cannon owns, so Spike gets just the names with its full
    // code there. 10256 rounds down to 10200, which is free, so Spike gets those names too.
    const std::pair<std::string, std::string> wanted[] = {
        {"10100.destroyed.1", "Ruin"},      {"10102.1.destroy", "Fall"},      {"10100.1.destroy", "Fall"},
        {"10102.1.selfdestroy", "Spent"},   {"10156.1.destroy", "AlienFall"}, {"10200.destroyed.1", "AlienRuin"},
        {"10156.destroyed.1", "AlienRuin"}, {"10200.1.destroy", "AlienFall"}, // Nobody else is of this class.
    };
    for (const auto& [effect, used] : wanted) {
        // Reads the text of the file instead of loading the effect, as the folder has no Fall or
        // Ruin that it could use.
        const auto* files = AssetStore::Files("Effects/" + effect);
        ASSERT_TRUE(files && !files->empty()) << effect;
        // The quote and the folder are part of the search, so that "AlienRuin" doesn't pass for
        // "Ruin".
        EXPECT_NE(files->front().Make().find("\"Effects/" + used + "\""), std::string::npos) << effect;
    }
}

TEST_F(KindLibraryTest, AKindBecomesATemplateForEachLevel) {
    // The view NotBuiltYet has no class behind it, and must neither log a line nor replace the
    // view of the family.
    OpenWith("Tower Cannon 10100; use Gun; set speed 50; view NotBuiltYet {\"Recoil\": 1}\n  needs Effects/Hit.1\n"
             "Tower Coat =skin_7; use Gun");
    // The family has four levels, so the codes end at 10104.
    EXPECT_FALSE(Resources::Exists("MapObjects/10105.1"));
    const SceneObject *first = Resources::Load<SceneObject>("MapObjects/10101.1"),
                      *second = Resources::Load<SceneObject>("MapObjects/10102.1"),
                      *third = Resources::Load<SceneObject>("MapObjects/10103.1");
    ASSERT_TRUE(first && second && third);
    EXPECT_EQ(log.Lines, std::vector<std::string>());
    const auto mesh = [](const SceneObject* model) {
        return model->GetComponentsBelow<SkinnedMeshRenderer>(Search::WithInactive).at(0)->SharedMesh();
    };
    // Levels of one look share the mesh itself and not just its shape.
    EXPECT_EQ(mesh(first), mesh(second));
    // Level 3 starts the second look, where the box "from 2" is added.
    EXPECT_GT(mesh(third)->VertexCount(), mesh(first)->VertexCount());

    const auto& properties = *third->GetComponent<ObjectPropertiesCommon>();
    // The kind's own speed of 50 wins over the 30 of its family.
    EXPECT_EQ(properties.TurretAngleSpeed(), 50);
    ASSERT_EQ(properties.ShotPoints.size(), 2u);
    // The mirrored twin of the mark at .3 1 2.
    EXPECT_EQ(properties.ShotPoints[1]->Position(), (Vector3{-0.3f, 1, 2}));

    const auto* view = third->GetComponent<BuildingViewController>();
    ASSERT_TRUE(view && view->AnimatorVC);
    const std::string text = AssetStore::Files("MapObjects/10103.1")->front().Make();
    // Attack is the second state, so its index is 1, and its name is written in capitals.
    EXPECT_NE(text.find(R"({"State":"ATTACK","Index":1)"), std::string::npos);
    // The event is left out of the template, since no component takes it.
    EXPECT_EQ(text.find("NobodyListens"), std::string::npos);

    EXPECT_EQ(AssetStore::MadeWithLabel("10103")[0], "MapObjects/10103.1");
    auto* lists = Resources::Load<PrewarmDataHolder>("PrewarmDataHolder");
    EXPECT_EQ(lists->GetUnit("10103")->Templates.at(0).Address(), "MapObjects/10103.1");
    // What a kind needs stands under the label of the whole class, not under that of a level.
    EXPECT_EQ(lists->GetUnit("10100_common")->Templates.at(0).Address(), "Effects/Hit.1");
    EXPECT_EQ(lists->GetUnit("skin_class_7")->Templates.at(0).Address(), "MapObjects/skin_7.1");
}

TEST_F(KindLibraryTest, ClipsMoveBonesFromWhereTheyRest) {
    // The second kind of clip is played by an Animation on Barrel itself, so its key has to find
    // the bone that it starts from.
    OpenWith("Tower Cannon 10100; use Gun\n"
             "  clip Own 1 on Barrel; key Barrel size 1 3; add Animation on Barrel {\"DefaultClip\": \"$Own.clip\"}");
    SceneObject& model = *Resources::Load<SceneObject>("MapObjects/10101.1");
    const auto& switcher = *model.GetComponent<AnimatorViewController_OV_Wex>();
    // State 1 is Attack. Its last key is at .5, so at time 1 the barrel holds the move of -.2.
    switcher.Desc->SpecialStateBind.at(1).StartClip->Sample(model, 1);
    // The shot point rests at z 2 and follows the barrel back by .2. Had the key replaced the
    // resting z of .5 instead of adding to it, the result would be 1.3.
    EXPECT_NEAR(model.GetComponent<ObjectPropertiesCommon>()->ShotPoints[0]->Position().z, 1.8f, 1e-5f);

    auto& barrel = *model.GetTransform().FindBelow("Barrel")->GetComponent<Animation>();
    barrel.DefaultClip()->Sample(barrel.GetSceneObject(), 1);
    EXPECT_FLOAT_EQ(barrel.GetTransform().LocalScale().y, 3);
}

TEST_F(KindLibraryTest, AKindOfABundleComesOnlyFromTheServer) {
    OpenWith("Tower Cannon 10100; use Gun; bundle towers");
    Write("downloads/labels.json", "{}");
    // The shipped files leave out kinds that name a bundle, so the store doesn't know the template
    // yet.
    EXPECT_FALSE(Resources::Exists("MapObjects/10101.1"));
    // Stands in for the server, and makes the bundles out of the same content folder.
    PracticeCatalogue catalogue(Folder() + "/downloads", "http://a.x");
    const Bytes bytes = catalogue.Download("catalog_1_hi.json").value();
    const std::string list(bytes.begin(), bytes.end());
    EXPECT_NE(list.find(R"("Bundle":"towers","Labels":["10102"])"), std::string::npos);
    // The name of the bundle's file is cut out of the catalogue: 39 characters, of which "towers_"
    // is the first 7. If such names change their length, this number must follow.
    const Handle<Bundle> bundle =
        Bundle::FromMemory(catalogue.Download(list.substr(list.find("towers_"), 39)).value())->Result();
    EXPECT_TRUE(bundle->Load<SceneObject>("MapObjects/10104.1"));
    EXPECT_EQ(log.Lines, std::vector<std::string>());
    bundle->Unload(/*withLoadedObjects=*/true);
}

TEST_F(KindLibraryTest, AMistakeNamesItsLineAndCostsOneKind) {
    // A statement and the start of the message that it must cause. The last reason is empty, so
    // there just the file and line are compared.
    const std::pair<std::string, std::string> cases[] = {
        {"like Castle", "there is no family \"Castle\""},
        {"use Nothing", "there is no part \"Nothing\""},
        {"add BoxCollider on Wheel", "there is no node \"Wheel\""},
        {"states Idle Dance; key Model size 0 1; clip Idle; key Model size 0 1", "there is no clip \"Dance\""},
        {"key Barrel wobble 0 1", "\"wobble\" is nothing"},
        {"add BoxCollider {\"Size\": ", ""},
    };
    for (const auto& [statement, reason] : cases) {
        // The log goes on from case to case, and the count below is meant for one case.
        log.Lines.clear();
        OpenWith("Tower Odd 100; use Gun\n  " + statement + "\nTower Good 200; use Gun");
        EXPECT_FALSE(Resources::Load<SceneObject>("MapObjects/101.1"));
        EXPECT_TRUE(Resources::Load<SceneObject>("MapObjects/201.1"));
        // One line for the whole kind, although it has four levels.
        ASSERT_EQ(log.Lines.size(), 1u) << statement;
        EXPECT_NE(log.Lines[0].find("Kinds/Towers.kinds:2: " + reason), std::string::npos) << log.Lines[0];
    }
}

// Works on the content of the game. Setting the same folder again at the end makes the store
// forget the files that a test has added, so they don't reach the next one.
class KindsOfTheGameTest : public SceneTest {
protected:
    ~KindsOfTheGameTest() override { AssetStore::SetFolder(std::string(AssetStore::Folder())); }
    const std::shared_ptr<KindLibrary> library = KindLibrary::Read(AssetStore::Folder());
};

TEST_F(KindsOfTheGameTest, NoNameIsGivenTwice) {
    std::map<std::string, std::string> owners;
    const auto claim = [&](const std::string& name, const std::string& owner) {
        // emplace leaves an earlier entry in place and returns it, so a second owner is compared
        // with the first. The same owner may claim a name again.
        EXPECT_EQ(owners.emplace(name, owner).first->second, owner) << name;
    };
    for (const Kind& kind : library->Kinds()) {
        for (const KindTemplateName& name : kind.Templates()) claim(name.Path, kind.Title);
        // The prefixes keep icons, parts and templates apart in the one map, as the same name may
        // stand once in each group.
        for (const std::string& name : kind.IconNames()) claim("icon " + name, kind.Title);
    }
    for (const ShapeBook& book : library->Books())
        for (const auto& [name, lines] : book.Parts) claim("part " + name, lines.at(0).Place());
}

TEST_F(KindsOfTheGameTest, EveryThingOfTheRulesHasItsTemplateAndIcon) {
    // Without this, kinds that come in a bundle would count as missing.
    for (const std::string& bundle : library->Bundles()) AssetStore::Add(library->FilesOf(bundle));
    std::set<std::string> missing;
    // One of the folders is enough. If none has the name, the first one is reported.
    const auto want = [&](const std::string& name, std::initializer_list<std::string_view> folders) {
        const auto isIn = [&](std::string_view folder) { return Resources::Exists(Format(folder, name)); };
        if (std::ranges::none_of(folders, isIn)) missing.insert(Format(*folders.begin(), name));
    };
    const PracticeConfig config(AssetStore::Folder() + "/config");
    const auto each = [&](std::string_view section, const std::function<void(const Dictionary&)>& check) {
        for (const auto& [code, item] : *(*config.Sections())[section].AsDictionary()) check(*item.AsDictionary());
    };
    each("items", [&](const Dictionary& item) {
        const std::string code = item["code"].ToText();
        if (!item.Contains("builder_class_name")) return; // Supplies, shields and buffs stand on no map.
        if (item["builder_class_name"].ToText() == "FactoryResearchCenter") return; // it is part of its factory
        // The kinds of objects lie in different folders, and an asteroid has no suffix.
        want(code, {"MapObjects/{0}.1", "Decor/{0}.1", "Obstacles/{0}.1", "Asteroids/{0}"});
        want(code, {"Art/FallbackSprites/{0}"});
        if (item.Contains("builder_suffix")) want(code + item["builder_suffix"].ToText(), {"MapObjects/{0}.1"});
    });
    for (const char* section : {"units", "units_specials", "heroes", "heroes_perks"})
        each(section, [&](const Dictionary& unit) {
            want(unit["code"].ToText(), {"Units/{0}.1"});
            // Units are wanted by code and their icons by class; special units need no icon. The
            // comparison goes through std::string, because two char pointers would compare
            // addresses.
            if (section != std::string("units_specials")) want(unit["class_id"].ToText(), {"Art/FallbackSprites/{0}"});
        });
    each("cards", [&](const Dictionary& card) {
        want(card["class_id"].ToText(), {"Art/FallbackSprites/{0}"});
        if (card.Contains("hero_prefab")) want(card["hero_prefab"].ToText(), {"Units/{0}.1", "MapObjects/{0}.1"});
        if (const List* models = card["target_prefabs"].AsList())
            for (const Value& model : *models) want(model.ToText(), {"MapObjects/{0}.1"});
    });
    // Joined into one text, so a failure shows all missing names at once.
    EXPECT_EQ(Strings::Join(" ", std::vector(missing.begin(), missing.end())), "");
}

// Else it would fire past its target.
static void ExpectGunsToTurn(const SceneObject& model) {
    const auto* parts = model.GetComponent<ObjectPropertiesCommon>();
    const Transform* turret = parts ? parts->RotationTransform.Get() : nullptr;
    // Models without these properties or without a turret have nothing to turn.
    if (!turret) return;
    for (const Handle<Transform>& muzzle : parts->ShotPoints) {
        // Climbs from the muzzle towards the root. It ends at the turret, or at null if the muzzle
        // is not below it.
        const Transform* node = muzzle.Get();
        while (node && node != turret) node = node->Parent();
        EXPECT_EQ(node, turret) << muzzle->Name() << " of " << model.Name();
    }
}

TEST_F(KindsOfTheGameTest, EveryLookLoadsWithoutAMistake) {
    for (const std::string& bundle : library->Bundles()) AssetStore::Add(library->FilesOf(bundle));
    for (const Kind& kind : library->Kinds()) {
        std::set<int32_t> looks;
        // Loads one template for each look, as the levels of a look share their mesh.
        for (const KindTemplateName& name : kind.Templates())
            if (looks.insert(name.Look).second) {
                const Handle<SceneObject> model = Resources::Load<SceneObject>(name.Path);
                ASSERT_TRUE(model) << name.Path;
                ExpectGunsToTurn(*model);
            }
        for (const KindStatement& statement : kind.Statements)
            for (const std::string& path : statement.Arguments())
                EXPECT_TRUE(statement.Word() != "needs" || Resources::Exists(path)) << kind.Title << " needs " << path;
        // The handle to the model is gone by now, so its memory can be freed before the next kind.
        Resources::UnloadUnused();
    }
    EXPECT_EQ(log.Lines, std::vector<std::string>());
}

// Cuts the first triangle by the sides of the second, which lies in the same plane.
static float SharedArea(const ShapeCorner* a, const ShapeCorner* b) {
    // Starts with the first triangle and cuts away what lies outside each side of the second. What
    // remains is a convex polygon, perhaps an empty one.
    const Vector3 normal = a->Normal;
    std::vector<Vector3> shared{a[0].Place, a[1].Place, a[2].Place};
    // The second triangle may run the other way round. The sign turns the inward directions back,
    // or the cuts would keep the outside.
    const float turn = Dot(Cross(b[1].Place - b[0].Place, b[2].Place - b[0].Place), normal) < 0 ? -1.0f : 1.0f;
    for (size_t i = 0; i < 3; ++i) {
        const Vector3 from = b[i].Place, inwards = Cross(normal, b[(i + 1) % 3].Place - from) * turn;
        std::vector<Vector3> kept;
        for (size_t k = 0; k < shared.size(); ++k) {
            const Vector3 here = shared[k], next = shared[(k + 1) % shared.size()];
            // These are distances times the length of the side. That does no harm, since just
            // their signs and their ratio are used.
            const float depth = Dot(inwards, here - from), nextDepth = Dot(inwards, next - from);
            if (depth >= 0) kept.push_back(here);
            // The edge crosses the side here. With depths 3 and -1 the new point lies 3 / (3 + 1),
            // or three quarters, of the way. The signs differ, so the divisor is not zero.
            if ((depth >= 0) != (nextDepth >= 0)) kept.push_back(Lerp(here, next, depth / (depth - nextDepth)));
        }
        shared = std::move(kept);
    }
    Vector3 doubled;
    // A fan of triangles from the first point adds up to twice the area. Fewer than three points
    // leave it at zero.
    for (size_t k = 2; k < shared.size(); ++k) doubled += Cross(shared[k - 1] - shared[0], shared[k] - shared[0]);
    return Length(doubled) / 2;
}

// Returns the first corner of a triangle that overlaps an earlier one of another colour in the
// same plane, or an empty text. Three corners in a row make a triangle.
static std::string FlickeringPlace(std::span<const ShapeCorner> corners) {
    std::map<std::array<long, 4>, std::vector<const ShapeCorner*>> planes;
    for (size_t i = 0; i < corners.size(); i += 3) {
        const Vector3 normal = corners[i].Normal;
        if (normal.y < -0.75f) continue; // Nobody looks from below.
        // Groups triangles by rounded normal and distance from the origin, so that just those of
        // one plane are compared. A face that looks up at height .5 has the key 0, 200, 0, 200.
        std::vector<const ShapeCorner*>& others =
            planes[{std::lround(normal.x * 200), std::lround(normal.y * 200), std::lround(normal.z * 200),
                    std::lround(Dot(normal, corners[i].Place) * 400)}];
        for (const ShapeCorner* other : others)
            if (other->Paint.Tint != corners[i].Paint.Tint && SharedArea(other, &corners[i]) > 0.0005f)
                return Format("{0} {1} {2}", corners[i].Place.x, corners[i].Place.y, corners[i].Place.z);
        // Added after the comparison, so a triangle never meets itself and each pair is tried
        // once.
        others.push_back(&corners[i]);
    }
    return "";
}

TEST_F(KindsOfTheGameTest, NoFacesOfTwoColoursFlickerInOnePlane) {
    for (const Kind& kind : library->Kinds()) {
        std::set<int32_t> looks;
        for (const KindTemplateName& name : kind.Templates())
            if (looks.insert(name.Look).second)
                EXPECT_EQ(FlickeringPlace(library->BodyOf(kind, name.Look).Corners), "")
                    << kind.Title << ", look " << name.Look;
    }
}

} // namespace
} // namespace orvanta
