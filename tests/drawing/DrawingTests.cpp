/*
 * Each test places a few quads, draws them through the fixture's camera and compares single pixels
 * with colours worked out from the inputs. Most tests go through Draw or Middle; where it matters
 * whether anything was redrawn, they call SceneRenderer::Draw, whose result tells that. Objects
 * stay in the scene until they are destroyed or the fixture clears it, so loops that need an empty
 * scene remove their quads themselves.
 */
#include "DrawingFixture.h"
#include "engine/MainLoop.h"
#include "engine/PostEffect.h"
#include "engine/gl/GraphicsContext.h"

#include <QOpenGLContext>

namespace {

constexpr Color RED{1, 0, 0, 1};
constexpr Color BLUE{0, 0, 1, 1};

// One quad of a case. With the default zTest a nearer surface hides the quad; the case that sets 8
// expects it to be seen in spite of one.
struct Layer
{
    Color color;
    float z;
    int queue;
    QString shader = Shaders::UNLIT;
    float zTest = 4.0f;
};

TEST_F(Drawing, OrderIsByQueueThenDepthThenCreation)
{
    const struct
    {
        const char* what;
        // The camera stands at z = -10 and looks towards larger z, so -1 is nearer than 0. The
        // first layer is also created first, which decides between two in the same plane and
        // queue.
        Layer first, second;
        Color seen;
    } CASES[] = {
        {"the nearer one is seen", {RED, -1, 2000}, {BLUE, 0, 2000}, RED},
        {"of two in one plane the later one is seen", {RED, 0, 2000}, {BLUE, 0, 2000}, BLUE},
        {"what is opaque hides later queues behind it", {RED, -1, 2000}, {BLUE, 0, 2995}, RED},
        {"a later queue in front is seen", {RED, 0, 2000}, {BLUE, -1, 2995}, BLUE},
        {"a later queue may ignore what stands in front", {RED, -1, 2000}, {BLUE, 0, 2001, Shaders::UNLIT, 8}, BLUE},
        {"what is transparent hides nothing", {RED, -1, 2000, Shaders::TRANSPARENT}, {BLUE, 0, 2995}, BLUE},
        {"half transparent colours mix", {RED, 0, 2000}, {{0, 0, 1, 0.5f}, -1, 2000}, {0.5f, 0, 0.5f, 1}},
    };
    for (const auto& [what, first, second, seen] : CASES) {
        SCOPED_TRACE(what);
        std::vector<MeshRenderer*> quads;
        for (const Layer& layer : {first, second}) {
            quads.push_back(AddQuad(layer.color, layer.z, layer.queue, layer.shader));
            quads.back()->SharedMaterial()->Set("_ZTest", layer.zTest);
        }
        const Color middle = Middle();
        // Green is 0 in each expected colour, so red and blue tell the cases apart. In the last
        // one blue at alpha 0.5 over red gives 0.5 of each.
        EXPECT_NEAR(middle.r, seen.r, 0.01f);
        EXPECT_NEAR(middle.b, seen.b, 0.01f);
        // Without this the quads of one case would still be drawn in the next one.
        for (MeshRenderer* quad : quads)
            quad->Object()->Destroy();
    }
}

TEST_F(Drawing, WhatCoversOnceDoesNotGetDenserWhereItOverlaps)
{
    // With its indices doubled the mesh draws each triangle twice in the same place, so a single
    // quad overlaps itself completely.
    const auto twice = Mesh::QuadXY(40, 40);
    twice->Indices.insert(twice->Indices.end(), twice->Indices.begin(), twice->Indices.end());
    // The indices were edited in place, and Changed is what announces that.
    twice->Changed();
    // The quad of the first round stays, so the second round draws two. Black at alpha 0.5 over
    // white leaves 0.5, and a second quad halves that to 0.25. Without _Once a single quad would
    // already give 0.25, because its own triangles overlap.
    for (const int quads : {1, 2}) { // two of them mix like any others
        MeshRenderer* const quad = AddQuad({0, 0, 0, 0.5f}, 0, 2000, Shaders::TRANSPARENT);
        quad->SetMesh(twice);
        quad->SharedMaterial()->Set("_Once", 1.0f);
        EXPECT_NEAR(Middle().r, quads == 1 ? 0.5f : 0.25f, 0.01f);
    }
}

TEST_F(Drawing, WhatIsOneSidedIsSeenFromTheFront)
{
    MeshRenderer* const quad = AddQuad(Color::Black());
    quad->SharedMaterial()->Set("_OneSided", 1.0f);
    EXPECT_EQ(Middle(), Color::Black());
    AddQuad({1, 0, 0}, 5); // has both
    // Half a turn shows the camera the back of the black quad. It must vanish, and the red quad
    // five units behind it, which was hidden until now, comes into view.
    quad->Object()->SetEuler({0, 180, 0});
    EXPECT_EQ(Middle(), (Color{1, 0, 0}));
}

TEST_F(Drawing, SoftEdgesTakeTheColorOfWhatIsBehind)
{
    // Left half red, right half transparent black: in between, red must fade into the ground without a dark seam.
    const auto picture = std::make_shared<Picture>(2, 1);
    picture->SetPixel(0, 0, RED);
    MeshRenderer* const quad = AddQuad(Color::White());
    quad->SharedMaterial()->SetMainTexture(std::make_shared<PictureTexture>(picture));
    const std::shared_ptr<Picture> drawn = Draw();
    // Red and the white ground both have r = 1, so mixing them by alpha keeps r at 1 in every
    // column. If the black of the transparent half counted in the mix, r would drop near the
    // middle. Green and blue must stay equal, as only red and white take part.
    for (int x = 0; x < SIZE; ++x) {
        EXPECT_NEAR(drawn->Pixel(x, SIZE / 2).r, 1.0f, 0.02f) << x;
        EXPECT_NEAR(drawn->Pixel(x, SIZE / 2).g, drawn->Pixel(x, SIZE / 2).b, 0.01f) << x;
    }
    // The middle column lies halfway between the two texture pixels: half red and half white
    // ground leaves green at 0.5.
    EXPECT_NEAR(drawn->Pixel(SIZE / 2, SIZE / 2).g, 0.5f, 0.05f);

    // And what lies behind in a later queue shows through by the same share, as far as four samples tell.
    AddQuad(BLUE, 1, 2995);
    const Color edge = Middle();
    // Four samples can be split into quarters, so the share of red at the edge may come out as
    // 0.25, 0.5 or 0.75. The tolerance of 0.3 takes these three and still refuses 0 and 1, where
    // one quad would hide the other altogether.
    EXPECT_NEAR(edge.r, 0.5f, 0.3f);
    EXPECT_NEAR(edge.b, 0.5f, 0.3f);
}

TEST_F(Drawing, WhitePicturesTurnColoredAndBack) // the card keeps only the alpha of white ones
{
    m_Camera->ClearColor = BLUE;
    const auto picture = std::make_shared<Picture>(3, 5);
    AddQuad(Color::White())->SharedMaterial()->SetMainTexture(std::make_shared<PictureTexture>(picture));
    // Green 1 makes the picture white and green 0 makes it magenta, so the rounds change from
    // white to coloured and back again. The same Picture is edited in place each time, and the
    // texture made from it has to follow.
    for (const float green : {1.0f, 0.0f, 1.0f}) {
        for (int i = 0; i < 15; ++i)
            picture->SetPixel(i % 3, i / 3, {1, green, green, 0.5f});
        const Color middle = Middle();
        // At alpha 0.5 over the blue ground, red is 0.5, green is half its value, and blue is 0.5
        // from the ground plus green / 2. Magenta therefore gives 0.5, 0, 0.5.
        EXPECT_NEAR(middle.r, 0.5f, 0.01f);
        EXPECT_NEAR(middle.g, green / 2, 0.01f);
        EXPECT_NEAR(middle.b, 0.5f + green / 2, 0.01f);
    }
}

TEST_F(Drawing, ReadsBottomUpWithColorsFreeOfTheirAlpha)
{
    m_Camera->ClearColor = {0.2f, 0.4f, 0.6f, 0.5f};
    // The quad now reaches from 0 to 40 units both ways, which is from pixel 32 to the edge of the
    // target. Pixel (50, 50) is red only if rows count from the bottom; counted from the top it
    // would be ground.
    AddQuad(RED)->Object()->SetPosition({20, 20, 0}); // upper right
    const std::shared_ptr<Picture> drawn = Draw();
    EXPECT_EQ(drawn->Pixel(50, 50), RED);
    // The ground has alpha 0.5 and must read as 0.6, the colour it was cleared with, and not as
    // 0.3, that colour multiplied by its alpha.
    EXPECT_NEAR(drawn->Pixel(5, 5).b, 0.6f, 0.01f);
    EXPECT_NEAR(drawn->Pixel(5, 5).a, 0.5f, 0.01f);
    // The part starts at (30, 30), so its pixel (3, 3) is (33, 33) inside the quad and its pixel
    // (0, 0) is still ground. RGB24 has no place for alpha, so there the ground stays multiplied
    // by it: 0.2 * 0.5 = 0.1.
    const std::shared_ptr<Picture> part = m_Target->Read({30, 30, 4, 4}, Picture::Format::RGB24);
    EXPECT_EQ(part->Pixel(3, 3), RED);
    EXPECT_NEAR(part->Pixel(0, 0).r, 0.1f, 0.01f);
}

TEST_F(Drawing, DrawsAgainOnlyWhenSomethingChanged)
{
    const auto picture = std::make_shared<Picture>(4, 4);
    MeshRenderer* const quad = AddQuad(Color::White());
    quad->SharedMaterial()->SetMainTexture(std::make_shared<PictureTexture>(picture));
    // A label that turns to whichever camera is drawn must not keep two views drawing for ever.
    Camera* const other = AddCamera("Other");
    const auto otherView = std::make_shared<RenderTarget>(SIZE, SIZE);
    // The handler turns the quad to 0 degrees for one camera and to 90 for the other, so the scene
    // changes between the two views on every pass. Yet each camera finds it just as it did last
    // time, and that must count as unchanged.
    const Subscription turning = Camera::BeforeCulling.Subscribe([&](Camera* camera) {
        quad->Object()->SetEuler({0, 0, camera == other ? 90.0f : 0.0f});
    });

    const auto draw = [&] {
        const bool first = SceneRenderer::Draw({m_Camera}, m_Target);
        // The second Draw stands before the && so that it runs even when the first one drew
        // nothing. The result is true only if both views were drawn.
        return SceneRenderer::Draw({other}, otherView) && first;
    };
    EXPECT_TRUE(draw());
    // Each change must be visible to both cameras, which is why the camera entry sets both
    // heights. Switching off comes last, since the quad is in neither view from then on.
    const std::pair<const char*, std::function<void()>> CHANGES[] = {
        {"place",
         [&] {
             quad->Object()->SetPosition({1, 0, 0});
         }},
        {"material", [&] { quad->SharedMaterial()->SetMainColor(RED); }},
        {"mesh", [&] { quad->CurrentMesh()->Changed(); }},
        {"picture", [&] { picture->SetPixel(0, 0, RED); }},
        {"camera", [&] { m_Camera->HalfHeight = other->HalfHeight = 20; }},
        {"switched off", [&] { quad->SetEnabled(false); }},
    };
    for (const auto& [what, change] : CHANGES) {
        SCOPED_TRACE(what);
        // This draw follows the one that showed the previous change, so it also proves that a
        // change is drawn once and then settles.
        EXPECT_FALSE(draw());
        change();
        EXPECT_TRUE(draw());
    }
}

TEST_F(Drawing, CamerasShareATarget)
{
    m_Camera->ClearColor = RED;
    m_Camera->Render();
    Camera* const second = AddCamera("Second");
    second->SetTarget(m_Target);
    // The viewport is given in shares of the target: the right half only. Clearing to blue must
    // spare the red on the left.
    second->Viewport = {0.5f, 0, 0.5f, 1};
    second->ClearColor = BLUE;
    second->Render();
    // This pass covers the whole target but clears depth alone, so the colours of both halves must
    // survive it.
    second->ClearMode = Camera::Clear::DEPTH;
    second->Viewport = {0, 0, 1, 1};
    AddQuad(Color::Black())->Object()->Layer = Layers::GUI;
    // The black quad covers pixels 12 to 51, and the two pixels read below, 16 and 48, both lie on
    // it. They keep their colours only because the mask leaves out the quad's layer.
    second->Mask = ~Layers::Mask(Layers::GUI);
    second->Render();
    const std::shared_ptr<Picture> drawn = m_Target->Read();
    EXPECT_EQ(drawn->Pixel(SIZE / 4, SIZE / 2), RED);
    EXPECT_EQ(drawn->Pixel(SIZE * 3 / 4, SIZE / 2), BLUE);
}

TEST_F(Drawing, ATargetCanBeShownInTheScene)
{
    Camera* const second = AddCamera("Second");
    const auto shown = std::make_shared<RenderTarget>(16, 16);
    second->SetTarget(shown);
    // With an empty mask the camera draws no objects, so its target holds nothing but the clear
    // colour.
    second->Mask = 0;
    second->ClearColor = BLUE;
    // StepFrame draws this camera because it is enabled; the fixture's own camera stays off and is
    // drawn by hand.
    second->SetEnabled(true);
    AddQuad(Color::White())->SharedMaterial()->SetMainTexture(shown);
    MainLoop::StepFrame();
    EXPECT_EQ(Middle(), BLUE);
    // Brings this view up to date first, so that the true returned further down comes from the new
    // contents of the shown target and not from a first draw.
    SceneRenderer::Draw({m_Camera}, m_Target);
    second->ClearColor = RED;
    MainLoop::StepFrame();
    EXPECT_TRUE(SceneRenderer::Draw({m_Camera}, m_Target));
    EXPECT_EQ(m_Target->Read()->Pixel(SIZE / 2, SIZE / 2), RED);
}

TEST_F(Drawing, LargeMeshesLookLikeSmallOnes)
{
    // The same square, once as two triangles, once as many.
    const auto large = std::make_shared<Mesh>();
    constexpr int STEPS = 20;
    for (int y = 0; y <= STEPS; ++y)
        for (int x = 0; x <= STEPS; ++x) {
            // Runs from 0 to 1 across the square and serves as the texture place as it is. Shifted
            // by a half and multiplied by 40 it gives points from -20 to 20, the same square that
            // AddQuad makes.
            const Vector2 place{float(x) / STEPS, float(y) / STEPS};
            large->Points.emplace_back((place - Vector2{0.5f, 0.5f}) * 40.0f);
            large->TexturePlaces.push_back(place);
            large->Normals.emplace_back(0, 0, -1);
            // Once a point has neighbours to the left and below, it closes a cell of two
            // triangles. Rows are 21 points long, so the first such point is 22 and adds 22, 21, 1
            // and 21, 1, 0.
            if (const int i = int(large->Points.size()) - 1; x > 0 && y > 0)
                for (const int corner : {i, i - 1, i - STEPS - 1, i - 1, i - STEPS - 1, i - STEPS - 2})
                    large->Indices.push_back(corner);
        }
    const auto picture = std::make_shared<Picture>(2, 2);
    picture->SetPixel(0, 0, RED);
    picture->SetPixel(1, 1, BLUE);
    for (const QString shader : {Shaders::UNLIT, Shaders::LIT}) {
        MeshRenderer* const quad = AddQuad({1, 0.5f, 0.5f, 1}, 0, 2000, shader);
        quad->Object()->SetEuler({30, 20, 10});
        quad->SharedMaterial()->SetMainTexture(std::make_shared<PictureTexture>(picture));
        // Together with the offset below, this shows only the part of the picture from 0.25 to
        // 0.75 across, so both meshes must apply scale and offset alike.
        quad->SharedMaterial()->SetTextureScale({0.5f, 1});
        quad->SharedMaterial()->SetTextureOffset({0.25f, 0});
        const std::shared_ptr<Picture> small = Draw();
        quad->SetMesh(large);
        const std::shared_ptr<Picture> same = Draw();
        // Two empty pictures would also be equal; this makes sure that the quad is really there.
        EXPECT_NE(small->Pixel(SIZE / 2, SIZE / 2), Color::White());
        for (int i = 0; i < SIZE; ++i)
            EXPECT_NEAR(small->Pixel(i, i).r + small->Pixel(i, i).b, same->Pixel(i, i).r + same->Pixel(i, i).b, 0.05f);
        quad->Object()->Destroy();
    }
}

TEST_F(Drawing, PicturesTooLargeForTheCardAreSeenAllTheSame)
{
    // Wider than the card can hold in one texture, so the picture cannot be stored as it is.
    const int width = GraphicsContext::Get()->LargestTexture() + 100;
    QImage image(width, 2, QImage::Format_RGB32);
    image.fill(Qt::red);
    AddQuad(Color::White())
        ->SharedMaterial()
        ->SetMainTexture(std::make_shared<PictureTexture>(Picture::FromImage(image)));
    EXPECT_EQ(Middle(), RED);
}

TEST_F(Drawing, ATargetThatTheCardRefusesIsKnown)
{
    AddQuad(RED);
    const int most = SceneRenderer::LargestPicture();
    // The largest width still fits and one pixel more does not. HasRoomFor is asked after a draw
    // into the target has been tried.
    for (const int width : {most, most + 1}) {
        const auto large = std::make_shared<RenderTarget>(width, 2);
        SceneRenderer::Draw({m_Camera}, large);
        EXPECT_EQ(SceneRenderer::HasRoomFor(*large), width == most);
    }
}

TEST_F(Drawing, AHighlightIsARingAroundTheShape)
{
    MeshRenderer* const quad = AddQuad(RED); // from pixel 12 to 51
    const auto highlight = std::make_shared<Material>(Shaders::HIGHLIGHT);
    highlight->SetMainColor({0, 0, 1});
    highlight->Set("_OutlineColor", Color::Black());
    highlight->Set("_OutlineWidth", 4.0f);
    // AfterDrawing comes when the quad is already in the picture, so the ring is laid over the
    // finished scene.
    const Subscription over =
        Camera::AfterDrawing.Subscribe([&](Camera*) { SceneRenderer::DrawOver(quad, highlight); });
    const std::shared_ptr<Picture> drawn = Draw();
    const auto at = [&drawn](int x) { return drawn->Pixel(x, SIZE / 2); };
    EXPECT_EQ(at(50), RED) << "the shape keeps its colour";
    // The quad ends at pixel 51. Pixel 53 is in the ring, where the main colour shows rather than
    // _OutlineColor, and pixel 60 is beyond it.
    EXPECT_EQ(at(53), (Color{0, 0, 1}));
    EXPECT_EQ(at(60), Color::White());
}

TEST_F(Drawing, AFinishedPictureGoesThroughAMaterial)
{
    AddQuad(Color::FromBytes(120, 230, 5))->Object()->SetEuler({0, 0, 30});
    EXPECT_EQ(Middle(), Color::FromBytes(120, 230, 5));
    const auto tint = std::make_shared<Material>(Shaders::UNLIT);
    tint->SetMainColor({0, 1, 1});
    auto* const effect = m_Camera->Object()->Add<PostEffect>();
    effect->SetMaterial(tint);
    // The tint multiplies each channel: red by 0, green and blue by 1.
    EXPECT_EQ(Middle(), Color::FromBytes(0, 230, 5));
    const auto fewColors = std::make_shared<Material>(PostEffect::FEW_COLORS);
    fewColors->Set("_Steps", 6.0f);
    effect->SetMaterial(fewColors);
    // Six steps are the levels 0, 51, 102, 153, 204 and 255, and each channel goes to the nearest:
    // 120 to 102, 230 to 255 and 5 to 0.
    EXPECT_EQ(Middle(), Color::FromBytes(102, 255, 0));

    // What is drawn over the picture stays as it is.
    MeshRenderer* const label = AddQuad(Color::FromBytes(76, 76, 76), 0.0f, 2000, Shaders::UNLIT, 3);
    // Switched off, the label is not drawn with the scene and so does not pass through the effect;
    // only DrawOver shows it. Its grey of 76 would otherwise have become 51.
    label->SetEnabled(false);
    const Subscription over =
        Camera::AfterDrawing.Subscribe([label](Camera*) { SceneRenderer::DrawOver(label, label->SharedMaterial()); });
    // 16 rows on 64 pixels make blocks of 4 by 4. Each pixel must equal the first one of its
    // block, so (13, 6) is compared with (12, 4). The rows looked at end below the label, which
    // keeps its full sharpness.
    effect->SetRows(16);
    const std::shared_ptr<Picture> drawn = Draw();
    EXPECT_EQ(drawn->Pixel(SIZE / 2, SIZE / 2), Color::FromBytes(76, 76, 76));
    EXPECT_EQ(drawn->Pixel(SIZE / 2 + 4, SIZE / 2), Color::FromBytes(102, 255, 0));
    for (int x = 0; x < SIZE; ++x) // of the quad's slanted edge
        for (int y = 0; y < 16; ++y)
            EXPECT_EQ(drawn->Pixel(x, y), drawn->Pixel(x / 4 * 4, y / 4 * 4)) << x << ' ' << y;
}

TEST_F(Drawing, TheCardForgetsWhatTheProgramForgot)
{
    Middle();
    const unsigned id = SceneRenderer::TextureId(*m_Target);
    EXPECT_NE(id, 0u);
    EXPECT_FALSE(QOpenGLContext::currentContext()) << "what was current stays current";
    // The camera was given the target too, so it has to let go before the assignment below can
    // drop the old one.
    m_Camera->SetTarget(nullptr);
    m_Target = std::make_shared<RenderTarget>(SIZE, SIZE);
    SceneRenderer::Draw({m_Camera}, m_Target);
    {
        // glIsTexture needs a current context, and none is current outside the renderer; this one
        // is current for the length of the block.
        const GraphicsContext::Current current(*GraphicsContext::Get());
        EXPECT_FALSE(GraphicsContext::Get()->Gl().glIsTexture(id));
    }

    // A new context starts from nothing, whatever the scene still holds from the last.
    SceneRenderer::Shutdown();
    EXPECT_EQ(SceneRenderer::TextureId(*m_Target), 0u);
    AddQuad(RED);
    m_Camera->SetTarget(m_Target);
    EXPECT_EQ(Middle(), RED);
}

} // namespace
