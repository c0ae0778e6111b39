#include "animation3d/body/Clip.h"
#include "engine/Assets.h"
#include "engine/Log.h"

const Clips& Clips::Shared()
{
    static const Clips s_Clips = [] {
        Clips clips;
        QStringList names = Assets::List(QStringLiteral("Players"));
        names.sort(); // some begin like those of a text before
        for (const QString& name : names) {
            const std::string error = clips.Add(Assets::Bytes(QStringLiteral("Players/") + name).value().toStdString());
            if (!error.empty())
                Log::Error(name + QStringLiteral(", ") + QString::fromStdString(error));
        }
        return clips;
    }();
    return s_Clips;
}
