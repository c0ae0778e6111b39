#include "repository/LumoSettings.h"
#include "repository/ProjectDefinition.h"
#include "repository/ui/ProjectCards.h"
#include "support/Fuzz.h"

// Web sites describe what coaches post on them, and files the sites.

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    const QByteArray bytes(reinterpret_cast<const char*>(data), qsizetype(size));
    if (const auto profile = JsonRecord::Parse<LumoraProjects::Category>(bytes))
        for (const LumoraProjects::Project& project : profile->projects)
            project.ToDefinition();
    if (const std::optional<Json> post = ReadJson(bytes))
        if (const auto project = NewLumoraProject::ConvertToDefaultLumoProject(*post)) {
            ProjectCard card;
            card.project = project->ToDefinition();
            card.WebPage();
            card.Title();
        }
    LumoProfile site;
    if (const std::optional<Json> json = ReadJson(bytes); json && JsonRecord::Read(*json, site) && site.IsUsable())
        site.GetProjectsURL(true);
    return 0;
}

std::vector<std::string> FuzzSeeds()
{
    return {R"({"id":1,"date":"2024-03-01","title":{"rendered":"A &amp; b"},"guid":{"rendered":"http://a/?p=1"},)"
            R"("meta":{"veldrin_project":"http://a/a.pej2"},"_embedded":{"author":[{"name":"A"}],"wpfeaturedmedia":)"
            R"([{"media_details":{"sizes":{"thumbnail":{"source_url":"http://a/a.jpg"}}}}]}})",
            R"({"id":"a","projects":[{"id":"b","tags":["c"],"languages":[{"downloadUrl":"http://a/b.teams"}]}]})",
            R"({"name":"Club","subdomain":"club","overrideDomain":"https://a.example"})"};
}
