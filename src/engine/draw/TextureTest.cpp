/*
 * Tests textures, render targets and sprites through their public calls. MakePicture paints the
 * lower half red and the upper half blue, so a picture that was turned upside down shows in its
 * colours.
 */
#include "engine/draw/Texture.h"

#include "engine/base/Error.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTest.h"
#include "engine/draw/Sprite.h"

namespace orvanta {

namespace {

using TextureTest = DrawTest;

Handle<Texture2D> MakePicture(int32_t width, int32_t height) {
    const Handle<Texture2D> picture = Texture2D::Make(width, height, TextureFormat::Rgb24);
    for (int32_t y = 0; y < height; ++y)
        for (int32_t x = 0; x < width; ++x)
            picture->SetPixel(x, y, y < height / 2 ? Color{1, 0, 0, 1} : Color{0, 0, 1, 1});
    return picture;
}

TEST_F(TextureTest, JpegsStandUprightAndComeBack) {
    const Bytes file = MakePicture(32, 16)->EncodeToJpeg(95);
    const Handle<Texture2D> loaded = Texture2D::Make(1, 1);
    ASSERT_TRUE(loaded->LoadImage(file));
    EXPECT_EQ(loaded->Width(), 32);
    EXPECT_EQ(loaded->Height(), 16);
    EXPECT_EQ(loaded->Format(), TextureFormat::Rgb24);
    // Index 5 lies in the bottom row, which is red; row 13 of 16 is in the blue half. JPEG does
    // not keep colours exactly, hence the tolerance.
    ExpectColor(ToColor32(loaded->Pixels()[5]), {255, 0, 0, 255}, 20);
    ExpectColor(ToColor32(loaded->Pixel(5, 13)), {0, 0, 255, 255}, 20);
}

TEST_F(TextureTest, WhatIsNoPictureChangesNothing) {
    const Bytes good = MakePicture(32, 16)->EncodeToJpeg(95);
    // The length is passed because the text holds zero bytes; without it the string would end at
    // the first one.
    const std::string hugePng("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\x7f\xff\xff\xff\x7f\xff\xff\xff\x08\x06\0\0\0", 29);
    const Handle<Texture2D> kept = Texture2D::Make(3, 2);
    kept->SetPixel(1, 1, {0, 1, 0, 1});
    const Bytes cases[] = {{},
                           {1, 2, 3},
                           Bytes(hugePng.begin(), hugePng.end()),
                           Bytes(good.begin(), good.begin() + 40),
                           Bytes(5000, 0xff),
                           {0xff, 0xd8, 0xff, 0xe0, 0, 0}};
    for (const Bytes& file : cases) EXPECT_FALSE(kept->LoadImage(file)) << file.size() << " bytes";
    // Size and pixel together show that neither was replaced by a failed load.
    EXPECT_EQ(kept->Width(), 3);
    EXPECT_EQ(kept->Pixel(1, 1), (Color{0, 1, 0, 1}));
}

TEST_F(TextureTest, DroppedPixelsCannotBeRead) {
    const Handle<Texture2D> picture = MakePicture(4, 4);
    picture->Apply(true, true);
    EXPECT_FALSE(picture->IsReadable());
    EXPECT_THROW(picture->Pixels(), InvalidOperationError);
    EXPECT_THROW(picture->SampleBilinear(0.5f, 0.5f), InvalidOperationError);
    // Reinitialize brings a new buffer, so a texture whose pixels were dropped can be read again.
    picture->Reinitialize(2, 2);
    EXPECT_EQ(picture->Pixels().size(), 4u);
}

TEST_F(TextureTest, GlyphSheetsTakeRectanglesOfBytes) {
    const Handle<Texture2D> sheet = Texture2D::Make(4, 4, TextureFormat::Alpha8);
    // The bytes go in from the bottom row up: 10 and 20 into row 2, 30 and 255 into row 3, so 255
    // lands at (2, 3).
    sheet->SetBytes(1, 2, 2, 2, Bytes{10, 20, 30, 255});
    EXPECT_EQ(sheet->Pixel(2, 3), (Color{1, 1, 1, 1}));
    EXPECT_EQ(sheet->Pixel(0, 0), (Color{1, 1, 1, 0}));
    // Two bytes are enough for this rectangle; it fails because x 3 plus width 2 goes past 4.
    EXPECT_THROW(sheet->SetBytes(3, 3, 2, 1, Bytes(2)), ArgumentError);
}

TEST_F(TextureTest, TemporaryTargetsAreHandedOutAgain) {
    const Handle<RenderTexture> first = RenderTexture::TakeTemporary({64, 32, 24});
    const Handle<RenderTexture> second = RenderTexture::TakeTemporary({64, 32, 24});
    EXPECT_FALSE(first == second);
    first->Create();
    RenderTexture::ReturnTemporary(first);
    // The second return must do nothing. Were the target listed twice, the last request below
    // would get it again.
    RenderTexture::ReturnTemporary(first);
    EXPECT_FALSE(first->IsCreated());
    EXPECT_EQ(RenderTexture::TakeTemporary({64, 32, 24}), first);
    // The first is lent again and the second never came back, so a new one has to be made.
    EXPECT_FALSE(RenderTexture::TakeTemporary({64, 32, 24}) == first);
    first->Resize(0, 5);
    EXPECT_EQ(first->Width(), 1);
}

TEST_F(TextureTest, WithoutADeviceReadingGivesTheClearColour) {
    const Handle<RenderTexture> target = RenderTexture::Make({8, 8});
    EXPECT_FALSE(target->IsCreated());
    Camera& camera = MakeCamera();
    camera.SetBackgroundColor({0, 1, 0, 1});
    camera.SetTarget(target);
    camera.Render();
    EXPECT_TRUE(target->IsCreated());
    // Makes ReadPixels take from this target and not from the screen.
    RenderTexture::SetActive(target);
    const Handle<Texture2D> read = Texture2D::Make(2, 2);
    read->ReadPixels({0, 0, 2, 2}, 0, 0);
    EXPECT_EQ(read->Pixel(1, 1), (Color{0, 1, 0, 1}));
}

TEST_F(TextureTest, SpritesKnowTheirPlaceInThePicture) {
    const Handle<Sprite> sprite = Sprite::Make(MakePicture(100, 50), {.Pixels = {10, 5, 40, 20}, .Pivot = {20, 10}});
    // 10 / 100 and 5 / 50 give 0.1; (10 + 40) / 100 and (5 + 20) / 50 give 0.5.
    EXPECT_EQ(sprite->OuterUv(), (Vector4{0.1f, 0.1f, 0.5f, 0.5f}));
    EXPECT_EQ(sprite->CornerUv()[1], (Vector2{0.5f, 0.5f})) << "right top";
    SpriteRenderer& renderer = SceneObject::Create("Sprite").AddComponent<SpriteRenderer>();
    renderer.SetSprite(sprite);
    // 40 by 20 pixels at the default 100 per unit are 0.4 by 0.2, and extents are half of that.
    // The pivot is the middle of the cut-out, so the centre is zero.
    EXPECT_EQ(renderer.WorldBounds().extents, (Vector3{0.2f, 0.1f, 0}));
    EXPECT_EQ(renderer.WorldBounds().center, (Vector3{0, 0, 0}));
}

} // namespace

} // namespace orvanta
