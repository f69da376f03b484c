/*
 * Writes a small content folder and checks what comes back when its assets are loaded through
 * Resources and AssetCatalogue. The fixture's templates and settings refer to each other by path,
 * so loading one brings in others. The tests cover the choice by type, paths that must find
 * nothing, nested templates, paths that end in a class name, and how long a loaded asset lives.
 * Several also read the captured log, where an unexpected line is a failure.
 */
#include "engine/scene/Resources.h"

#include "engine/scene/ContentTest.h"
#include "engine/scene/TextAsset.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

namespace {

class BuildSample : public DataAsset {
public:
    int32_t Width = 0;
    Handle<TextAsset> Notes;
    BOOST_DESCRIBE_CLASS(BuildSample, (DataAsset), (Width, Notes), (), ())
};
const Registered<BuildSample> registered;

class ResourceUser : public Component {
public:
    Handle<BuildSample> Settings;
    Handle<SceneObject> Part;
    BOOST_DESCRIBE_CLASS(ResourceUser, (Component), (Settings, Part), (), ())
};
const Registered<ResourceUser> registeredUser;

class ResourcesTest : public ContentTest {
protected:
    ResourcesTest() {
        Write("templates/Forms/Box.json", R"({ "Name": "Box", "Children": [{ "Name": "Lid", "Layer": "Default" }] })");
        // Left takes Box as it is. Right lays its own children over those of Box: Lid has the name
        // of one that is there and changes it, More matches none and is added, which gives 1 + 1 =
        // 2 children.
        Write("templates/Forms/Two.json", R"({ "Name": "Two", "Components": [
            { "Class": "ResourceUser", "Settings": "@Build/Tower", "Part": "@Forms/Box" }], "Children": [
            { "Use": "Forms/Box", "Name": "Left" },
            { "Use": "Forms/Box", "Name": "Right", "Active": false, "Children": [{ "Name": "Lid", "Tag": "top" }, { "Name": "More" }] }]})");
        Write("templates/Forms/Snake.json", R"({ "Name": "Snake", "Children": [{ "Use": "Forms/Snake" }] })");
        Write("settings/Build/Tower.json", R"({ "Class": "BuildSample", "Width": 4, "Notes": "@Build/notes" })");
        // Starts with a UTF-8 byte order mark, which Text() has to leave out: the first test
        // expects plain "hello".
        Write("settings/Build/notes.txt", "\xEF\xBB\xBFhello");
        Write("secret.txt", "outside of every folder");
        // Both links stand inside the settings folder but lead out of it; "passwd" and
        // "etc/passwd" must find nothing all the same.
        std::filesystem::create_symlink("/etc/passwd", Folder() + "/settings/passwd.txt");
        std::filesystem::create_directory_symlink("/etc", Folder() + "/settings/etc");
        Open();
    }
};

} // namespace

TEST_F(ResourcesTest, PathsLeadToOneSharedAssetOfTheRightKind) {
    BuildSample* tower = Resources::Load<BuildSample>("Build/Tower");
    ASSERT_TRUE(tower);
    EXPECT_EQ(tower->Width, 4);
    EXPECT_EQ(tower->Name(), "Tower");
    EXPECT_EQ(tower->Notes->Text(), "hello");
    EXPECT_EQ(Resources::Load<BuildSample>("Build/Tower"), tower);
    EXPECT_EQ(Resources::Load<SceneObject>("Build/Tower"), nullptr);
    EXPECT_EQ(Resources::Load<BuildSample>("Build/tower"), nullptr) << "letter case counts";
    EXPECT_EQ(Resources::Load<BuildSample>("Forms/Box"), nullptr);
    BuildSample& own = CopyOf(*tower);
    own.Width = 9;
    EXPECT_EQ(tower->Width, 4);
    EXPECT_EQ(own.Notes, tower->Notes);
    DestroyObject(&own);
    for (const std::string& line : log.Lines) ADD_FAILURE() << line;
}

TEST_F(ResourcesTest, NothingOutsideIsFound) {
    for (const std::string path : {"../secret", "Forms/../../secret", "/etc/passwd", "passwd", "etc/passwd",
                                   "etc/hostname", "secret", "", "Forms", "settings/Build/Tower", "Forms/Box.json"}) {
        EXPECT_FALSE(Resources::Exists(path)) << path;
        EXPECT_EQ(Resources::Load<TextAsset>(path), nullptr) << path;
        EXPECT_TRUE(AssetCatalogue::Locations(path).Result().empty()) << path;
    }
    EXPECT_TRUE(log.Lines.empty());
}

TEST_F(ResourcesTest, TemplatesUseEachOther) {
    const SceneObject* two = Resources::Load<SceneObject>("Forms/Two");
    ASSERT_TRUE(two);
    EXPECT_TRUE(two->IsTemplate());
    EXPECT_FALSE(two->ActiveInHierarchy());
    const Transform& place = two->GetTransform();
    ASSERT_EQ(place.ChildCount(), 2);
    EXPECT_EQ(place.FindChild("Left")->ChildCount(), 1);
    EXPECT_EQ(place.FindChild("Right")->ChildCount(), 2);
    EXPECT_EQ(place.FindChild("Right/Lid")->GetSceneObject().Tag(), "top");
    const ResourceUser& user = *Resources::Load<ResourceUser>("Forms/Two");
    EXPECT_EQ(user.Part.Get(), Resources::Load<SceneObject>("Forms/Box"));
    EXPECT_TRUE(log.Lines.empty());
    // The cycle costs one logged mistake, not the whole template: the load still gives an object.
    EXPECT_TRUE(Resources::Load<SceneObject>("Forms/Snake"));
    ASSERT_EQ(log.Lines.size(), 1u);
    EXPECT_NE(log.Lines[0].find("uses itself"), std::string::npos);
    EXPECT_EQ(SceneObject::Find("Two"), nullptr);
}

// No file is written for these paths. Below Forms and UIPrefabs the last part may name a
// registered component class instead, which gives an object with that component; under Effects, or
// with an unknown class name, the result is none.
TEST_F(ResourcesTest, FormsOpenBeforeTheyAreDrawnAndNothingElseDoes) {
    EXPECT_TRUE(Resources::Load<ResourceUser>("Forms/Any/ResourceUser"));
    EXPECT_TRUE(Resources::Load<ResourceUser>("UIPrefabs/ResourceUser"));
    EXPECT_EQ(Resources::Load<SceneObject>("Effects/ResourceUser"), nullptr);
    EXPECT_EQ(Resources::Load<SceneObject>("Forms/NoSuchClass"), nullptr);
}

TEST_F(ResourcesTest, UnloadUnusedKeepsWhatALivingCopyNeeds) {
    SceneObject* copy = SceneObject::Instantiate(*Resources::Load<SceneObject>("Forms/Two"));
    Resources::Load<TextAsset>("Build/notes");
    const Handle<BuildSample> settings = copy->GetComponent<ResourceUser>()->Settings;
    // Tower is reached from the copy's component, and the notes from Tower, so neither counts as
    // unused.
    Resources::UnloadUnused();
    EXPECT_TRUE(settings);
    EXPECT_TRUE(settings->Notes);
    DestroyObject(copy);
    Frame();
    EXPECT_TRUE(AssetStore::IsLoaded("Build/Tower")) << "this test's handle looks at it";
}

TEST_F(ResourcesTest, CatalogueLoadsAreUsesOfTheSameAsset) {
    AssetLoad<Handle<TextAsset>> unset;
    EXPECT_TRUE(unset.IsDone());
    EXPECT_FALSE(unset.IsValid());
    auto first = AssetCatalogue::Load<TextAsset>("Build/notes");
    auto second = AssetCatalogue::Load<TextAsset>("Build/notes");
    while (!first.IsDone() || !second.IsDone()) Frame();
    const Handle<TextAsset> notes = first.Result();
    ASSERT_TRUE(notes);
    EXPECT_EQ(second.Result(), notes);
    // Two loads make two uses of one asset. This leaves one, so `notes` still works although
    // `first` has no result any more; releasing `second` leaves none, and the handle is lost.
    first.Release();
    EXPECT_EQ(first.Result(), nullptr);
    EXPECT_TRUE(notes);
    second.Release();
    second.Release();
    EXPECT_TRUE(notes.IsLost());

    std::string failed;
    // LoadFailed outlives the test, and the handler holds a reference to the local `failed`, so it
    // has to be cleared before the test returns.
    AssetCatalogue::LoadFailed.Set([&](std::string_view key, std::exception_ptr) { failed = key; });
    const auto missing = AssetCatalogue::Load<TextAsset>("no/such");
    // No Frame() is needed here: an unknown address has failed by the time Load returns.
    EXPECT_EQ(missing.Status(), LoadStatus::Failed);
    EXPECT_THROW(std::rethrow_exception(missing.Exception()), InvalidKeyError);
    EXPECT_EQ(failed, "no/such");
    AssetCatalogue::LoadFailed.Clear();
}

} // namespace orvanta
