#pragma once

#include <QImage>
#include <QString>

/// A video as the dialog lists it, found by a search or linked to the board.
struct YoutubeVideoData
{
    enum class VIDEO_PROVIDER : int
    {
        YOUTUBE = 0,
        VIMEO = 1,
        LINK = 2 ///< any other web page
    };

    QString id; ///< with the service; a plain link's whole address
    QString title;
    QString thumbURL;
    QString videoURL; ///< a plain link's address, while it is new
    VIDEO_PROVIDER provider = VIDEO_PROVIDER::YOUTUBE;
    QImage thumbTexture; ///< none until it has arrived

    static QString NameOf(VIDEO_PROVIDER provider) ///< empty for plain links
    {
        return provider == VIDEO_PROVIDER::YOUTUBE ? QStringLiteral("YouTube")
               : provider == VIDEO_PROVIDER::VIMEO ? QStringLiteral("Vimeo")
                                                   : QString();
    }

    /// The page that a person sees it on.
    QString Address() const;
    bool IsSame(const YoutubeVideoData& other) const
    {
        return provider == other.provider && Address() == other.Address();
    }
};
