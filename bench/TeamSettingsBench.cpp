#include "ProgramBench.h"
#include "scene2d/tokens/TokenDrawings.h"
#include "teams/TeamSettingsDialogController.h"
#include "tools/ColorPickerPopUp.h"
#include "ui/PopUpController.h"

#include <QQuickItem>

// What a finger on the spectrum costs while the team settings are open: beyond any redraw of the window, each colour
// should take at most 1.2 times as long as drawing the tokens in sight that wear it. Needs a display: xvfb-run -a
// TeamSettingsBench.

namespace {

Color NextColor()
{
    static int count = 0;
    ++count;
    return Color::FromBytes(count % 256, 128, count / 256 % 256);
}

/// The team's own, its jersey, and the one beside the colours.
void DrawTokens(benchmark::State& state)
{
    const auto& home = *DialogController::Get<TeamSettingsDialogController>()->home;
    for (auto _ : state) {
        const Color color = NextColor();
        for (TokenPreview token : {home.Token(), home.Jersey(), home.Token()}) {
            token.color3 = color;
            benchmark::DoNotOptimize(TokenDrawings::Draw(token.Look()));
        }
    }
}
BENCHMARK(DrawTokens)->Unit(benchmark::kMillisecond);

void PickColor(benchmark::State& state)
{
    auto* picker = PopUpController::Get<ColorPickerPopUp>();
    for (auto _ : state) {
        const Color color = NextColor();
        picker->HexInputEntered(color.ToHex());
        ProgramBench::Frames(1);
    }
}
BENCHMARK(PickColor)->Unit(benchmark::kMillisecond);

/// What any other change of the window costs.
void Redraw(benchmark::State& state)
{
    QQuickItem* interface = ProgramBench::MainWindow().contentItem()->childItems().first();
    for (auto _ : state) {
        interface->setZ(interface->z() + 1);
        ProgramBench::Frames(1);
    }
}
BENCHMARK(Redraw)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    ProgramBench::Run(argc, argv, [] {
        DialogController::OpenTeamSettingsDialog();
        ProgramBench::Frames(20);
        DialogController::Get<TeamSettingsDialogController>()->home->ColorButtonSelected(2);
        ProgramBench::Frames(20);
    });
}
