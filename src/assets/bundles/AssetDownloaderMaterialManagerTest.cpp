/*
 * Checks that the textures of a bundle reach the materials and atlases linked to their names. The
 * fixture builds a small asset folder with pictures 8 pixels wide and a bundle in memory with
 * pictures 16 pixels wide, so the width tells which one a material shows. Each case runs
 * process_asset to its end by playing frames.
 */
#include "assets/bundles/AssetDownloaderMaterialManager.h"

#include "engine/draw/DrawTest.h"
#include "engine/scene/Files.h"
#include "engine/scene/assets/AssetStore.h"
#include "engine/scene/assets/BundleArchive.h"

#include <unistd.h>

namespace orvanta {
namespace {

// The material "Walls" shows the picture "Stone", and "Icons" is an atlas. A bundle brings others of these names.
class AssetDownloaderMaterialManagerTest : public DrawTest {
protected:
    AssetDownloaderMaterialManagerTest() {
        const std::string shader = "shaders/Plain/Transparent.shader";
        // The shader is copied from the folder in use until now, because the store is about to
        // look in the new one instead.
        Files::Write(folder + "/" + shader, *Files::Read(former + "/" + shader));
        Files::Write(folder + "/art/Stone.jpg", Picture(8));
        Files::Write(folder + "/art/Icons.jpg", Picture(8));
        Write("art/Walls.material", R"({ "Shader": "Plain/Transparent", "_MainTex": "Stone" })");
        Write("settings/Other/AssetsDownloadMaterialHolder.json", R"({ "Class": "AssetsDownloadMaterialHolder",
            "atlas_textures": ["@Icons"], "TexturesToMaterialsLinker": { "Stone": { "materials": ["@Walls"] } } })");
        AssetStore::SetFolder(folder);
        // "Stone" is linked to the material "Walls"; "Unknown" has no link and stands for a
        // texture that nobody uses.
        const PackedFile files[] = {{"Stone", "jpg", Picture(16)}, {"Unknown", "jpg", Picture(16)}};
        bundle = Bundle::FromMemory(PackBundle(files))->Result();
    }
    ~AssetDownloaderMaterialManagerTest() override {
        bundle->Unload(true);
        // The store goes back to its former folder before the temporary one is deleted.
        AssetStore::SetFolder(former);
        std::filesystem::remove_all(folder);
    }
    void Write(const std::string& path, std::string_view text) const {
        Files::Write(folder + "/" + path, Bytes(text.begin(), text.end()));
    }
    static Bytes Picture(int32_t size) {
        const Handle<Texture2D> picture = Texture2D::Make(size, size, TextureFormat::Rgb24);
        const Bytes jpeg = picture->EncodeToJpeg(90);
        // The picture was needed only for its bytes, so it is destroyed as soon as they are
        // encoded.
        DestroyObject(picture);
        return jpeg;
    }
    bool Process(const std::shared_ptr<AssetDownloaderMaterialManager>& manager, const Handle<Bundle>& from) {
        // The task waits for the next frame inside, so it ends only if frames are played; the loop
        // below does that.
        const Task<bool> task = manager->process_asset(New<AssetDownloadMetadata>(), from, {});
        while (task.IsPending()) Frame(0.01f);
        return task.Result();
    }

    // Set before the constructor's body runs, and so before SetFolder changes the folder it
    // remembers.
    const std::string former = AssetStore::Folder();
    // The process id keeps test processes that run side by side out of each other's files.
    const std::string folder = testing::TempDir() + "orvanta-downloaded-" + std::to_string(getpid());
    Handle<Bundle> bundle;
};

TEST_F(AssetDownloaderMaterialManagerTest, APictureTakesThePlaceOfTheOneOfItsName) {
    const Handle<Material> walls = Resources::Load<Material>("Walls");
    ASSERT_TRUE(walls && walls->MainTexture());
    EXPECT_EQ(walls->MainTexture()->Width(), 8);
    EXPECT_TRUE(Process(AssetDownloaderMaterialManager::Create(), bundle)) << "also when one picture has no user";
    // The same material handle now shows the wider picture, so the material was changed in place
    // and not replaced.
    EXPECT_EQ(walls->MainTexture()->Width(), 16);
    EXPECT_FALSE(Process(AssetDownloaderMaterialManager::Create(), {}));

    EXPECT_TRUE(Process(AssetDownloaderMaterialManager::CreateForAtlas({"Nowhere"}), bundle)) << "only the log tells";
    EXPECT_TRUE(Process(AssetDownloaderMaterialManager::CreateForAtlas({"Icons"}), bundle));
}

} // namespace
} // namespace orvanta
