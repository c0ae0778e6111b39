#include "board/FieldDefinitions.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/Json.h"
#include "engine/MainLoop.h"
#include "engine/Preferences.h"
#include "engine/Renderer.h"
#include "engine/Storage.h"
#include "engine/WebRequest.h"
#include "project/BoardManager.h"
#include "project/BoardSceneFixture.h"
#include "scene2d/FieldVisualGameObject.h"
#include "scene2d/field/FieldDrawings.h"
#include "scene2d/field/FieldLines.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"
#include "support/WebListener.h"
#include "view3d/Board3DManager.h"
#include "view3d/TBOrbit.h"
#include "view3d/stadium/Ground3D.h"
#include "view3d/stadium/SoccerStandDownloader.h"
#include "view3d/stadium/View3D.h"

namespace {

using FieldTexture = FieldModel::FieldTexture;
using SPORTID = Sports::SPORTID;
using STADIUM_MODEL = View3DStadium::STADIUM_MODEL;

/// The stadium with its ground, and a camera.
class StadiumTest : public BoardSceneFixture
{
protected:
    StadiumTest()
    {
        ProgramRun::Instance = SceneObject::Create("Program")->Add<Component>();
        BoardManager::m_LastColliderBounds = FieldController::GetInFieldCoreGameObjectCollider()->WorldBounds();
        SceneObject* const root = SceneObject::Create("3dView");
        Board3DManager::fieldCollider = SceneObject::Create("Field", root)->Add<BoxCollider>();
        Board3DManager::camerasParent = SceneObject::Create("Cameras", root);
        SceneObject* const camera = SceneObject::Create("Up", Board3DManager::camerasParent);
        m_Camera = camera->Add<Camera>();
        m_Camera->SetTarget(std::make_shared<RenderTarget>(8, 6));
        m_Orbit = camera->Add<TBOrbit>();
        m_View = root->Add<View3D>();
    }

    void Show(FieldTexture field, STADIUM_MODEL stadium = STADIUM_MODEL::DEFAULT_SOCCER)
    {
        board->m_FieldModel.currentTexture = field;
        m_View->SetupStadiumSync(stadium, field);
        m_View->SetupCollider(Board3DManager::fieldCollider);
        if (field == FieldTexture::PHOTO)
            m_View->SetCustomFieldTexture();
        else
            m_View->SetFieldTexture();
    }
    /// Where a token is stored that the board shows there: it floats before the field.
    static Vector2 SeenAt(Vector2 place, bool isBall) { return place * ((isBall ? 15.75f : 15.95f) / 16.0f); }
    MeshRenderer& Part(const char* path) { return *m_View->Object()->FindChild(path)->Find<MeshRenderer>(); }

    Camera* m_Camera;
    TBOrbit* m_Orbit;
    View3D* m_View;
};

TEST_F(StadiumTest, EachSportPlaysWhereItBelongs)
{
    struct Case
    {
        SPORTID sport;
        STADIUM_MODEL wanted;
        STADIUM_MODEL built;
    };
    using enum STADIUM_MODEL;
    for (const auto& [sport, wanted, built] : {Case{SPORTID::SOCCER, DEFAULT_SOCCER, DEFAULT_SOCCER},
                                               {SPORTID::SOCCER, ORVA_SOCCER, ORVA_SOCCER},
                                               {SPORTID::SOCCER, VUROVURI_SOCCER, VUROVURI_SOCCER},
                                               {SPORTID::SOCCER, NO_STADIUM, DEFAULT_SOCCER},
                                               {SPORTID::RUGBY, DEFAULT_SOCCER, DEFAULT_SOCCER},
                                               {SPORTID::HANDBALL, DEFAULT_SOCCER, DEFAULT_FUTSAL},
                                               {SPORTID::FUTSAL, DEFAULT_FUTSAL, DEFAULT_FUTSAL},
                                               {SPORTID::BASKETBALL, DEFAULT_BASKET, DEFAULT_BASKET}}) {
        Sports::m_CurrentSport = sport;
        m_View->SetupStadiumSync(wanted, FieldTexture::FULL_PITCH);
        EXPECT_EQ(m_View->GetCurrentStadium(), built) << int(sport) << ' ' << int(wanted);
    }
}

TEST_F(StadiumTest, ItIsBuiltOnceAndSetsWhatCamerasMay)
{
    Show(FieldTexture::FULL_PITCH);
    const Handle<SceneObject> stadium = m_View->Object()->FindChild("Stadium");
    ASSERT_TRUE(m_Camera->Light());
    Show(FieldTexture::BEACH_SOCCER);
    EXPECT_TRUE(stadium) << "the same again";
    EXPECT_FALSE(m_Orbit->insideBoxCollider);

    m_View->ReleaseCurrentStadium();
    EXPECT_FALSE(stadium);
    Show(FieldTexture::FULL_PITCH);
    EXPECT_TRUE(m_View->Object()->FindChild("Stadium"));

    Sports::m_CurrentSport = SPORTID::FUTSAL;
    m_View->StartTask(m_View->ChangeStadiumAsync(STADIUM_MODEL::DEFAULT_FUTSAL, FieldTexture::FULL_PITCH));
    m_View->SetFieldTexture(); // meanwhile
    m_View->SetStandsColors({}, true);
    MainLoop::StepFrame();
    EXPECT_EQ(m_View->GetCurrentStadium(), STADIUM_MODEL::DEFAULT_FUTSAL);
    ASSERT_TRUE(m_Orbit->insideBoxCollider) << "a hall has walls";
    m_Orbit->ResetCameraParameters();
    EXPECT_TRUE(m_Orbit->insideBoxCollider->WorldBounds().Contains(m_Camera->Object()->Position()));
}

TEST_F(StadiumTest, StandsSurroundFullPitchesOnly)
{
    struct Case
    {
        FieldTexture field;
        float unitsPerMetre;
    };
    for (const auto& [field, expected] : {Case{FieldTexture::FULL_PITCH, 1},
                                          {FieldTexture::PITCH_THIRDS, 1},
                                          {FieldTexture::PITCH_ASSISTS, 1},
                                          {FieldTexture::EMPTY, 1},
                                          {FieldTexture::PHOTO, 1},
                                          {FieldTexture::X1, 1.0887f},
                                          {FieldTexture::RUGBY, 0.875f},
                                          {FieldTexture::FUT7, 1.75f},
                                          {FieldTexture::HANDBALL_PITCH, 2.625f},
                                          {FieldTexture::BADMINTON, 7.836f}}) {
        board->m_FieldModel.currentTexture = field;
        EXPECT_NEAR(m_View->GetFieldTextureElementsScaleMultiplier(), expected, 0.001f) << int(field);
        EXPECT_EQ(m_View->FieldTextureMayHaveStands(), expected == 1.0f) << int(field);
    }
    Show(FieldTexture::FULL_PITCH);
    m_View->ShowStands(false);
    EXPECT_FALSE(m_View->Object()->FindChild("Stadium/Stands")->IsActive());

    Sports::m_CurrentSport = SPORTID::BASKETBALL;
    Show(FieldTexture::FULL_PITCH);
    m_View->ShowStands(false);
    EXPECT_TRUE(m_View->Object()->FindChild("Stadium/Stands")->IsActive()) << "halls keep their seats";
}

/// Before anything draws the sport's own field.
struct OfSport : testing::WithParamInterface<int>
{
    OfSport() { Sports::m_CurrentSport = static_cast<SPORTID>(GetParam()); }
};
class FieldsOf : public OfSport, public StadiumTest
{
};

/// By the corners of their lines: whatever is seen there on the board is there in 3D.
TEST_P(FieldsOf, LieIn3DWhereTheBoardHasThem)
{
    FieldVisualGameObject& visual = *FieldController::GetFieldVisualManagerGameObject();
    visual.RefreshFieldVisual(board->m_FieldModel, false);
    const Bounds plane = visual.lineRenderer->WorldBounds();
    EXPECT_TRUE(m_View->FieldTextureMayHaveStands()) << "they suit the sport's own field";
    for (const FieldTexture field : FieldDefinitions::fieldTexturesForSport()) {
        const std::optional<Vector2> metres = FieldDrawings::SizeOf(field);
        if (!metres)
            continue;
        board->m_FieldModel.currentTexture = field;
        m_View->SetupCollider(Board3DManager::fieldCollider);
        const Rect lines = FieldLines::FieldArea(field);
        const Vector2 corner{plane.Min().x + plane.Size().x * lines.XMax(),
                             plane.Min().y + plane.Size().y * lines.YMax()};
        const Vector2 expected = *metres * Ground3D::UnitsPerMetre(field) / 2;
        for (const bool isBall : {false, true}) {
            const Vector3 place = Board3DManager::Convert2DPoint(SeenAt(corner, isBall), false, isBall);
            EXPECT_NEAR(place.x, expected.x, 0.1f) << int(field) << ' ' << isBall;
            EXPECT_NEAR(place.z, expected.y, 0.1f) << int(field) << ' ' << isBall;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(EverySport, FieldsOf, testing::Range(0, static_cast<int>(SPORTID::NUM_OF_SPORTS)));

TEST_F(StadiumTest, PhotosLieUnderWhatStandsOnThem)
{
    FieldModel& field = board->m_FieldModel;
    field.currentTexture = FieldTexture::PHOTO;
    field.SetFieldPhotoTexture(std::make_shared<Picture>(3, 2), false);
    for (const bool isNew : {true, false}) {
        field.isNewPhotoColider = isNew;
        FieldVisualGameObject& visual = *FieldController::GetFieldVisualManagerGameObject();
        visual.RefreshFieldVisual(field, false);
        auto* const area = dynamic_cast<BoxCollider*>(FieldController::GetInFieldCoreGameObjectCollider());
        SportsPositions::SetPhotoFieldColliderBounds(*area, isNew);
        BoardManager::m_LastColliderBounds = area->WorldBounds();
        Show(FieldTexture::PHOTO);
        const Bounds photo = Part("Drawing").WorldBounds();
        const Bounds onBoard = visual.lineRenderer->WorldBounds();
        for (const auto& [corner, expected] : {std::pair(onBoard.Min(), photo.Min()), {onBoard.Max(), photo.Max()}}) {
            const Vector3 place = Board3DManager::Convert2DPoint(SeenAt(corner.XY(), true), false, true);
            EXPECT_NEAR(place.x, expected.x, 0.05f) << isNew;
            EXPECT_NEAR(place.z, expected.z, 0.05f) << isNew;
        }
    }
}

TEST_F(StadiumTest, TheGroundIsPaintedLikeTheBoardOnlyIfWanted)
{
    board->m_FieldModel.foregroundColor = Color{1, 0, 0};
    board->m_FieldModel.primaryBackgroundCustomColors = SURFACE_COLOR_SHADER::ConvertFromSolidColor({0, 0, 1});
    Show(FieldTexture::FULL_PITCH);
    EXPECT_EQ(Part("Drawing").SharedMaterial()->MainColor(), Color::White());
    EXPECT_TRUE(Part("Ground").SharedMaterial()->MainTexture());
    UserSettings::m_ApplyColors3D = true;
    Show(FieldTexture::FULL_PITCH);
    EXPECT_EQ(Part("Drawing").SharedMaterial()->MainColor(), (Color{1, 0, 0}));
    EXPECT_EQ(Part("Ground").SharedMaterial()->MainColor(), (Color{0, 0, 1}));
    EXPECT_FALSE(Part("Ground").SharedMaterial()->MainTexture());
}

TEST_F(StadiumTest, GoalsStandWhereTheUserWantsThem)
{
    const auto hasEquipment = [this](FieldTexture field, bool wantsGoals) {
        board->m_FieldModel.includeGoals = wantsGoals;
        Show(field);
        const SceneObject* const equipment = m_View->Object()->FindChild("Equipment");
        return equipment && equipment->FindBelow<MeshRenderer>();
    };
    for (const FieldTexture field : {FieldTexture::FULL_PITCH, FieldTexture::GAA, FieldTexture::BEACH_SOCCER}) {
        EXPECT_TRUE(hasEquipment(field, true)) << int(field);
        EXPECT_FALSE(hasEquipment(field, false)) << int(field);
    }
    EXPECT_TRUE(hasEquipment(FieldTexture::RUGBY, false)) << "posts are always there";
    EXPECT_FALSE(hasEquipment(FieldTexture::EMPTY, true));
}

TEST_F(StadiumTest, NobodyLooksAtTheBackOfStands)
{
    Show(FieldTexture::FULL_PITCH);
    const auto seenParts = [this](Vector3 from) {
        m_Camera->Object()->SetPosition(from);
        m_Camera->Render();
        int count = 0;
        for (const MeshRenderer* part : m_View->Object()->FindChild("Stadium/Stands")->FindAllBelow<MeshRenderer>())
            count += part->IsEnabled();
        return count;
    };
    const int all = seenParts({0, 2, 0});
    EXPECT_EQ(seenParts({0, 90, -75}), all) << "from high above they are a fine sight";
    const int open = seenParts({0, 15, -90});
    EXPECT_LT(open, all);
    EXPECT_EQ(seenParts({0, 60, -90}), open) << "whole, also from where upright windows show the field";
    EXPECT_LT(seenParts({-100, 15, -90}), open) << "two sides are in the way";
    EXPECT_EQ(seenParts({30, 1.7f, 10}), all);
    for (const Vector3 beside : {Vector3(0, 1.7f, -44), {0, 1.7f, 37}, {58, 1.7f, 5}, {-55, 1.7f, 5}})
        EXPECT_EQ(seenParts(beside), all) << beside.x << ' ' << beside.z << ": they are behind him";
}

// ---- Stands that come from elsewhere

using Definition = SoccerStandMaterialRemoteSettings;

TEST(StandDefinitionTests, ColorsMayBeTextsOrObjects)
{
    struct Case
    {
        const char* json;
        std::optional<Color> color;
    };
    for (const auto& [json, expected] :
         {Case{R"({"baseColor1": {"r": 1, "g": 0.5, "b": 0, "a": 1}})", Color{1, 0.5f, 0}},
          {R"({"baseColor1": {"r": 1, "a": 1}, "baseColor1String": "#00ff00"})", Color{0, 1, 0}},
          {R"({"baseColor1String": "#0f08"})", Color::FromBytes(0, 255, 0, 0x88)},
          {R"({"baseColor1": {"r": 1, "a": 1}, "baseColor1String": "00ff00"})", Color{1, 0, 0}},
          {R"({"baseColor1": null})", std::nullopt}}) {
        const std::optional<Definition> definition = Definition::Deserialize(json);
        ASSERT_TRUE(definition) << json;
        EXPECT_EQ(definition->baseColors[0], expected) << json;
    }
    EXPECT_FALSE(Definition::Deserialize(QString()));
    EXPECT_FALSE(Definition::Deserialize("[1]"));
}

class StandPictures : public testing::Test
{
protected:
    StandPictures()
    {
        ProgramRun::Instance = SceneObject::Create("Program")->Add<Component>();
        RemoteSettingsWrapper::Values()["default_stand_remote_enabled"] = true;
        m_Web.answer = [this](const WebListener::Request&) {
            return m_IsOnline ? WebListener::Answer("200 OK", m_Png) : WebListener::Answer("503 Busy");
        };
    }
    ~StandPictures() override { Scene::Clear(); }

    void Ask(const QString& id, const QString& address)
    {
        RemoteSettingsWrapper::Values()[id.toStdString()] = R"({"textureUrl": ")" + address.toStdString() + R"("})";
        SoccerStandDownloader::DownloadStandDefinition(
            id, [this](const std::optional<Definition>& definition) { m_Definitions += definition.has_value(); },
            [this](const std::shared_ptr<Picture>& picture) { m_Widths.push_back(picture->Width()); });
    }

    QByteArray m_Png = Picture(5, 4).ToPng();
    WebListener m_Web;
    bool m_IsOnline = true;
    int m_Definitions = 0;
    std::vector<int> m_Widths; ///< of the pictures that came
};

TEST_F(StandPictures, AreAskedForOnceAndKept)
{
    Ask("a", m_Web.Address("/fans.png"));
    Ask("b", m_Web.Address("/fans.png"));
    EXPECT_EQ(m_Definitions, 2);
    ASSERT_TRUE(WebListener::StepUntil([this] { return m_Widths.size() == 2; }));
    Ask("b", m_Web.Address("/fans.png"));
    EXPECT_EQ(m_Widths.size(), 3u) << "known by now";
    EXPECT_EQ(m_Web.requests.size(), 1u);
    EXPECT_EQ(Preferences::String("cacheremote_a"), m_Web.Address("/fans.png"));
    EXPECT_EQ(Storage::Read(FileManagerSettings::GetCacheRemoteTexturesPath() + "a.png"), m_Png);
}

TEST_F(StandPictures, OfAnEarlierRunNeedNoRequest)
{
    const QString address = m_Web.Address("/old.png");
    Preferences::SetString("cacheremote_a", address);
    Storage::Write(FileManagerSettings::GetCacheRemoteTexturesPath() + "a.png", m_Png);
    Ask("a", address);
    EXPECT_EQ(m_Widths, std::vector{5});
    Ask("a", m_Web.Address("/new.png"));
    ASSERT_TRUE(WebListener::StepUntil([this] { return m_Widths.size() == 2; }));
    EXPECT_EQ(m_Web.requests.size(), 1u) << "another address, another picture";
}

TEST_F(StandPictures, ThatFailAreAskedForAgain)
{
    m_IsOnline = false;
    Ask("a", m_Web.Address("/fans.png"));
    ASSERT_TRUE(WebListener::StepUntil([this] { return m_Web.requests.size() == 1 && !WebRequest::IsAnyRunning(); }));
    MainLoop::StepFrame();
    m_IsOnline = true;
    Ask("a", m_Web.Address("/fans.png"));
    ASSERT_TRUE(WebListener::StepUntil([this] { return !m_Widths.empty(); }));
    EXPECT_EQ(m_Web.requests.size(), 2u);
}

TEST_F(StandPictures, ComeFromTheWebAloneAndGoNowhereElse)
{
    const QString secret = Storage::Join(Storage::DataFolder(), "secret.png");
    Storage::Write(secret, m_Png);
    Ask("a", "file://" + secret);
    Ask("b", m_Web.Address("/fans.png/..%2F..%2Fevil.p%2Fg"));
    ASSERT_TRUE(WebListener::StepUntil([this] { return !m_Widths.empty(); }));
    EXPECT_EQ(m_Widths.size(), 1u);
    EXPECT_TRUE(Storage::Read(FileManagerSettings::GetCacheRemoteTexturesPath() + "b")) << "without that ending";
}

TEST_F(StandPictures, StayAwayUnlessWanted)
{
    UserSettings::m_Enable3DRemoteStands = false;
    Ask("a", m_Web.Address("/fans.png"));
    EXPECT_EQ(m_Definitions, 0);
    EXPECT_FALSE(WebRequest::IsAnyRunning());
}

} // namespace
