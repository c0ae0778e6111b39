/*
 * Sends both buttons through Add, which stores the count with SetCounter before it reports it.
 */
#include "playerdetails/Counter.h"

Counter::Counter(QObject* parent) : QObject(parent)
{
    addButton->OnClick = [this] { Add(1); };
    removeButton->OnClick = [this] { Add(-1); };
    SetCounter(0);
}

void Counter::SetCounter(int count)
{
    currentCount = count;
    // At 0 the button is switched off; Add itself has no lower limit.
    removeButton->SetEnabled(count > 0);
    Q_EMIT Changed();
}

void Counter::Add(int step)
{
    SetCounter(currentCount + step);
    if (counterCallback)
        counterCallback(currentCount);
}
