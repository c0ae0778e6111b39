#pragma once

#include <QByteArray>

/// The smallest whole project, with a text to tell it by.
inline QByteArray SmallProject(const QByteArray& text)
{
    const QByteArray team = R"(<Team id="1" name="" logo=""><Color r="1" g="1" b="1"/><Color r="1" g="1" b="1"/>)"
                            R"(<Color r="1" g="1" b="1"/><Players/></Team>)";
    return R"(<?xml version="1.0" encoding="utf-8"?><Board sport="0" filename=")" + text + R"("><Models>)" + team +
           team + "</Models></Board>";
}
