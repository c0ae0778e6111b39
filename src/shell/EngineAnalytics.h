#pragma once

#include "shell/AnalyticsSender.h"
#include "shell/Deployment.h"

/// Counts events with their parameters, for those who develop the program.
class EngineAnalytics
{
public:
    /// Parameters are one JSON object of texts.
    static void CustomEvent(const QString& name, const Json& parameters)
    {
        AnalyticsSender::Post(Deployment::Text("/analytics/engine"),
                              {{"environment", "production"}, {"event", name}, {"parameters", parameters}});
    }
};
