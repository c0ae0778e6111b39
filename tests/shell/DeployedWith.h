#pragma once

#include "engine/Storage.h"
#include "shell/Deployment.h"

/// Changes some of the deployment settings, as another deployment file would, for as long as it lives.
class DeployedWith
{
public:
    explicit DeployedWith(const Json& changes) : m_Before(Deployment::Values())
    {
        Json settings = m_Before;
        settings.update(changes);
        Deploy(settings);
    }
    DeployedWith(const DeployedWith&) = delete;
    DeployedWith& operator=(const DeployedWith&) = delete;
    ~DeployedWith() { Deploy(m_Before); }

private:
    static void Deploy(const Json& settings)
    {
        const QString file = Storage::Join(Storage::TemporaryFolder(), QStringLiteral("deployment.json"));
        Storage::Write(file, WriteJson(settings));
        Deployment::Read({QStringLiteral("veldrin"), QStringLiteral("--deployment"), file});
    }
    const Json m_Before;
};
