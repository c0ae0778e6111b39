#pragma once

#include "repository/LumoProfile.h"
#include "shell/SharedList.h"

#include <memory>
#include <vector>

struct LumoProfilesContainer
{
    std::vector<std::shared_ptr<LumoProfile>> profiles; ///< that of the main site first
    bool showLumoOnShare = false;                       ///< the maker lets this user publish there
    float lastLumoOnShareProb = 0.0f;
};

/// The profiles of the maker's online service that this device knows, kept among the settings. There is none where the
/// deployment names no site.
class LumoSettings
{
public:
    using Profile = std::shared_ptr<LumoProfile>;
    inline static LumoProfilesContainer profilesContainer;

    static bool IsAvailable();
    /// At the start, after the user's settings.
    static void Load();
    static void Save();

    static Profile GetDefaultLumoProfile();
    static const Profile& CurrentSelected() { return m_currentSelected; }
    static void SetCurrentSelected(const Profile& profile); ///< lasts with the next Save()
    /// False when there is one of that site already.
    static bool AddProfile(const Profile& profile);
    static void RemoveProfile(Profile profile); ///< with what lay here of it; the main site stays
    static void Reset();                        ///< leaves the main site alone, as it was at first

    /// From a profile file or a web page. None for what is no profile.
    static Profile ReadProfile(const QByteArray& bytes);

private:
    static QString LumoSettingsPath();
    static bool Read();
    static Json List();
    static bool UpdateServers(LumoProfile& profile);
    static Task GetLumoEnabledOnShareFromServer();
    static void ApplyNewLumoProb(float prob);

    inline static Profile m_currentSelected;
    static SharedList& Shared();
};
