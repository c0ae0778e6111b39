#pragma once

#include "board/TeamModel.h"

#include <QPainterPath>

/// The patterns of jerseys. The cloth has the team's third colour; what lies on it in the first layer has its first
/// colour, the second layer its second one. Each layer fills the unit square, y down.
namespace JerseyStyles {

QPainterPath FirstLayer(TeamModel::JERSEY_STYLE style);
QPainterPath SecondLayer(TeamModel::JERSEY_STYLE style); ///< few have one
/// The pattern covers most of the shirt.
bool IsMostlyPattern(TeamModel::JERSEY_STYLE style);
/// Which of the team's colours, from 0, are those of shirt, trim and number, as a person sees it.
QList<int> ColorsByUse(TeamModel::JERSEY_STYLE style);
/// Name tag and rim have the colours the other way round.
bool HasInvertedBorder(TeamModel::JERSEY_STYLE style);

} // namespace JerseyStyles
