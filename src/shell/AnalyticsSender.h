#pragma once

#include "engine/Json.h"

/// Sends what analytics have to tell and lets the answers go: nobody waits for them, and nothing is tried twice.
/// Without an address, or before the shell stands, nothing is sent.
namespace AnalyticsSender {

void Get(const QString& address, const QString& query);
void Post(const QString& address, const Json& json);

} // namespace AnalyticsSender
