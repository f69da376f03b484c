/*
 * Checks that each quality gets its own picture under the same name, and that changed files lead
 * to a new catalogue. Rock goes the way of a player: it downloads a catalogue, takes the first
 * bundle's address from it, downloads that and unpacks it.
 */
#include "practice/PracticeCatalogue.h"

#include "engine/base/text/Json.h"
#include "engine/scene/ContentTest.h"
#include "engine/scene/assets/BundleArchive.h"

namespace orvanta {
namespace {

class PracticeCatalogueTest : public ContentTest {
protected:
    Ref<Dictionary> Read(const std::string& name) {
        const Bytes text = catalogue.Download(name).value();
        return Json::Read({reinterpret_cast<const char*>(text.data()), text.size()}).AsDictionary();
    }
    std::string Rock(const std::string& name) { // the content of land's only picture, and its labels
        const Ref<Dictionary> tree = Read(name);
        const std::string address = (*(*tree->Find("Bundles")->AsList())[0].AsDictionary())["Address"].ToText();
        const std::vector<PackedFile> files =
            UnpackBundle(catalogue.Download(address.substr(address.rfind('/') + 1)).value());
        EXPECT_EQ(files.size(), 1u);
        EXPECT_EQ(files[0].Name, "Lands/Rock");
        return std::string(files[0].Data.begin(), files[0].Data.end()) +
               Json::Write((*(*tree->Find("Assets")->AsList())[0].AsDictionary())["Labels"]);
    }
    // The downloads lie one level below the test's folder, because the catalogue also looks at the
    // folder above them.
    PracticeCatalogue catalogue{Folder() + "/downloads", "http://a.x/assets"};
};

TEST_F(PracticeCatalogueTest, SmallDevicesGetTheirOwnFiles) {
    Write("downloads/labels.json", R"({ "start": ["Lands/Rock"] })");
    Write("downloads/land/Lands/Rock.png", "large");
    Write("downloads/land/Lands/Rock.low.png", "small");
    EXPECT_EQ(Rock("catalog_1_hi.json"), R"(large["start"])");
    EXPECT_EQ(Rock("catalog_1_low.json"), R"(small["start"])");
    Write("downloads/labels.json", R"({ "end": ["Lands/Rock"] })");
    // The change is seen even if the clock had not moved on.
    Write("downloads/README", "new");
    EXPECT_EQ(Rock("catalog_1_hi.json"), R"(large["end"])");
    // Bundles are known by name and hash together, so "land" alone finds nothing. Names are looked
    // up among the packed bundles and not on the disk, so the path below finds nothing either.
    EXPECT_FALSE(catalogue.Download("land"));
    EXPECT_FALSE(catalogue.Download("../labels.json"));
}

} // namespace
} // namespace orvanta
