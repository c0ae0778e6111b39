#include "project/BoardSceneFixture.h"
#include "teams/PlayerPreview.h"

#include <QPainter>

namespace {

using APPEARANCE = TeamModel::APPEARANCE;

class Previews : public BoardSceneFixture
{
};

TEST_F(Previews, FillTheirPlaceAndNoMore)
{
    const QRect box(40, 40, 120, 90);
    for (int i = 0; i < int(APPEARANCE::Count); ++i)
        for (const bool hasTagRoom : {false, true}) {
            SCOPED_TRACE(i);
            TokenPreview token;
            token.appearance = APPEARANCE(i);
            token.SetSampleTexts();
            if (i % 2)
                token.bodyAngle = 30.0f;
            QImage image(200, 170, QImage::Format_ARGB32_Premultiplied);
            image.fill(Qt::transparent);
            QPainter painter(&image);
            token.Draw(painter, box, hasTagRoom);
            painter.end();
            QRect ink;
            for (int y = 0; y < image.height(); ++y)
                for (int x = 0; x < image.width(); ++x)
                    if (qAlpha(image.pixel(x, y)) > 128) // more than a shadow
                        ink |= QRect(x, y, 1, 1);
            EXPECT_TRUE(box.adjusted(-3, -3, 3, 3).contains(ink)) << ink.left() << " " << ink.right();
            EXPECT_GT(ink.height(), box.height() / 3);
        }
}

TEST_F(Previews, ShowWhatThePlayerWearsOnTheBoard)
{
    PlayerView& keeper = *board->m_TeamView1.m_PlayerViewList.front();
    keeper.Player()->m_Position = 0;
    keeper.Player()->bib = Color::White();
    team1->m_GKColor1 = Color::FromBytes(1, 2, 3);
    team1->m_Appearance = APPEARANCE::Shirt_Name;
    const TokenPreview token = TokenPreview::Of(keeper);
    EXPECT_EQ(token.color1, team1->m_GKColor1);
    EXPECT_EQ(token.bib, Color::White());
    EXPECT_EQ(token.name, keeper.Player()->m_Name().toUpper());
    keeper.SetBibColor(std::nullopt); // none on this board alone
    EXPECT_EQ(TokenPreview::Of(keeper).bib, std::nullopt);
    EXPECT_EQ(TokenPreview::Of(*keeper.Player()).bib, Color::White());
}

TEST_F(Previews, OnlyTheBoardShowsABibOverAPhoto)
{
    const auto withBib = [](APPEARANCE appearance, std::optional<Color> bib) {
        TokenPreview token;
        token.appearance = appearance;
        token.bib = bib;
        return token;
    };
    for (const auto& [appearance, onBoard] :
         {std::pair(APPEARANCE::Round_Picture_Name_Number, true), {APPEARANCE::Photo_Name_Number, false}}) {
        TokenLook worn = withBib(appearance, Color::White()).Look();
        EXPECT_FALSE(worn.bib);
        const std::shared_ptr<Picture> without = TokenDrawings::Draw(worn);
        worn.bib = Color{1, 0, 0};
        EXPECT_EQ(TokenDrawings::Draw(worn)->Bytes() != without->Bytes(), onBoard);
    }
}

} // namespace
