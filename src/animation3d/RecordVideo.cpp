#include "animation3d/AnimatedBoard3DManager.h"

Task AnimatedBoard3DManager::RecordVideo(QString /*path*/)
{
    co_return;
}
