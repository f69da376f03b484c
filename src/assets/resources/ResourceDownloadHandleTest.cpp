/*
 * Exercises two ways of sharing a catalogue asset: one record for each path, and an asset with
 * counted users. The fixture writes a template and a text and opens them as content. The first
 * test takes a record from its making to its removal, and the second compares AUTO, MANUAL and an
 * unknown key.
 */
#include "assets/resources/ResourceDownloadHandle.h"

#include "assets/resources/DownloadableCatalogAsset.h"
#include "engine/scene/ContentTest.h"
#include "engine/scene/TextAsset.h"

namespace orvanta {
namespace {

class CatalogueUseTest : public ContentTest {
protected:
    CatalogueUseTest() {
        Write("templates/Units/u12.json", R"({ "Name": "Soldier" })");
        Write("texts/note.txt", "hello");
        Open();
    }
    // The table of handles outlives the fixture, so what it holds of the catalogue is cleared
    // here.
    ~CatalogueUseTest() override { ResourceDownloadHandle::Clear(); }
};

TEST_F(CatalogueUseTest, OneHandleForEachPath) {
    const auto handle = ResourceDownloadHandle::GetHandle("Units/u12");
    // The record exists already, so the address flag and the version change nothing and
    // "Units/u12" is not parsed as an address.
    EXPECT_EQ(ResourceDownloadHandle::GetHandle("Units/u12", true, 4), handle);
    EXPECT_FALSE(handle->ObjectExists());
    handle->CatalogOperation = AssetCatalogue::Load<SceneObject>("Units/u12");
    const Handle<SceneObject> loaded = Await(handle->CatalogOperation.Wait());
    ASSERT_TRUE(loaded);
    handle->RequestedObject = loaded;

    // "another" has no record, so the search goes on to the one whose operation yielded this
    // template.
    EXPECT_TRUE(ResourceDownloadHandle::RemoveHandle("another", loaded)) << "found by what it holds";
    EXPECT_FALSE(handle->ObjectExists());
    // The test still holds the old record, but the table no longer knows it and makes a new one.
    EXPECT_NE(ResourceDownloadHandle::GetHandle("Units/u12"), handle);
    // The new record has no operation, hence false, yet it is removed, and the next call finds no
    // record.
    EXPECT_FALSE(ResourceDownloadHandle::RemoveHandle("Units/u12")) << "nothing to release";
    EXPECT_FALSE(ResourceDownloadHandle::RemoveHandle("Units/u12"));

    const auto bundle = ResourceDownloadHandle::GetHandle("http://a.x/b", true, 7);
    EXPECT_EQ(bundle->BundleVersionHash, ResourceDownloadHandle::HashFromVersion(7));
    EXPECT_THROW(ResourceDownloadHandle::GetHandle("no address", true, 7), FormatError);
    ResourceDownloadHandle::RemoveHandle("http://a.x/b");
}

using SharedNote = DownloadableCatalogAsset<TextAsset>;

TEST_F(CatalogueUseTest, AnAssetLivesAsLongAsItsUsers) {
    const auto note = New<SharedNote>(AssetReference<TextAsset>("note"), CleanupType::AUTO);
    EXPECT_TRUE(note->NeedPrewarm());
    // The refusal leaves the state at NEED_LOAD, so the request further down can still load.
    EXPECT_FALSE(Await(note->GetAssetAsync({}))) << "nobody uses it";

    note->UseAsset();
    const Task<Handle<TextAsset>> first = note->GetAssetAsync({});
    // A load that ended within the call leaves nothing to try here.
    if (first.IsPending()) {
        EXPECT_FALSE(note->GetAssetAsync({}).Result()) << "a second request does not wait";
        // The count falls to 0 during the load, so Clear just marks the asset for release.
        note->UnuseAsset();
        // This comes in time: the release after the load is withdrawn.
        note->UseAsset();
    }
    ASSERT_TRUE(Await(first));
    Handle<TextAsset> asset;
    EXPECT_TRUE(note->TryGetAlreadyLoadedAsset(asset));
    EXPECT_EQ(asset->Text(), "hello");
    note->UnuseAsset();
    EXPECT_EQ(note->State(), AssetState::NEED_LOAD);
    EXPECT_FALSE(note->TryGetAlreadyLoadedAsset(asset));

    const auto kept = New<SharedNote>(AssetReference<TextAsset>("note"), CleanupType::MANUAL);
    kept->UseAsset();
    Await(kept->GetAssetAsync({}));
    // One user is left, so the cleanup is refused.
    EXPECT_FALSE(kept->ManualCleanup());
    kept->UnuseAsset();
    EXPECT_EQ(kept->State(), AssetState::LOAD_COMPLITE);
    EXPECT_TRUE(kept->ManualCleanup());

    const auto broken = New<SharedNote>(AssetReference<TextAsset>("no such"), CleanupType::AUTO);
    EXPECT_FALSE(broken->NeedPrewarm());
    // With a user counted, the refusal below comes from the key alone.
    broken->UseAsset();
    EXPECT_FALSE(Await(broken->GetAssetAsync({})));
    EXPECT_EQ(broken->State(), AssetState::CATALOG_REFERENCE_ERROR);
}

} // namespace
} // namespace orvanta
