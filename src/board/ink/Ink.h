#pragma once

#include "board/ink/Stroke.h"

#include <QByteArray>

#include <memory>
#include <vector>

/// How ink may be stored. Only the last form is read.
enum class PersistenceFormat
{
    InkSerializedFormat = 0,
    Base64InkSerializedFormat = 1,
    Gif = 2,
    Base64Gif = 3,
    VeldrinInk = 4
};

/// The drawing of one board: its strokes, first drawn first. Knows nothing of the scene; the board's ink layer draws
/// it.
class Ink
{
public:
    std::vector<std::shared_ptr<Stroke>> Strokes;
    ::ExtendedProperties ExtendedProperties;
    int MAX_ID = 0; ///< the largest Id given or seen; never falls while the ink lives

    /// Keeps the stroke's Id. Does nothing for a stroke that is in the ink already.
    void AddStroke(std::shared_ptr<Stroke> stroke);
    /// A new stroke of these points with the next Id.
    std::shared_ptr<Stroke> CreateStroke(std::vector<Point> points);
    /// A stroke with the points and attributes of another, with the next Id and without properties.
    std::shared_ptr<Stroke> CopyStroke(const Stroke& stroke);
    void DeleteStroke(const Stroke* stroke);
    void DeleteStroke(const std::shared_ptr<Stroke>& stroke) { DeleteStroke(stroke.get()); }
    void DeleteStrokes() { Strokes.clear(); }

    std::shared_ptr<Ink> Clone() const;

    void MirrorHorizontally();
    void MirrorVertically();
    void FixFieldPhotoScale(float scaleX, float scaleY);
    /// Keeps the drawing where it is on the board when its rectangle changes.
    void ChangeBounds(const Bounds& initialBounds, const Bounds& finalBounds);

    /// The stored form, compressed. Nothing for an ink without strokes. Brings the strokes themselves to the current
    /// form: each notes its Id, and a width of the older unit is replaced. Until a stroke changes, it costs next to
    /// nothing to ask again: the whole project is saved each minute.
    QByteArray Save();
    /// None for anything that is not a whole ink.
    static std::shared_ptr<Ink> Load(const QByteArray& data, PersistenceFormat format = PersistenceFormat::VeldrinInk);

private:
    QByteArray m_Saved;
    std::vector<Stroke> m_SavedStrokes; ///< what it was made of
};
