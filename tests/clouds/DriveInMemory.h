/*
 * Plays histories on an account held in memory, with no web service between. HistoryInMemory reads
 * and changes the account directly and hands faults to the drives in m_Devices, which a derived
 * class has to fill. DriveInMemory supplies two that share the account.
 */
#pragma once

#include "clouds/SyncHistory.h"

/// The simplest drive that histories can be played with, whatever syncs with it.
template <class Base>
class HistoryInMemory : public Base
{
public:
    HistoryDrive::Projects Current(int) const override
    {
        HistoryDrive::Projects projects;
        for (const auto& [key, file] : m_Account.files)
            if (key.endsWith(".pej2"))
                projects[file.path] = file.content;
        return projects;
    }
    std::vector<QByteArray> Earlier() const override { return m_Account.earlier; }
    void Put(int, const QString& path, const QByteArray& content, const QDateTime& changed) override
    {
        m_Account.Put(path, content, changed);
    }
    void Disturb(Random& random) override
    {
        // One draw for all devices, so they meet the same fault; a 3 brings none.
        const int fault = random.Int(0, 4);
        for (MemoryDrive* drive : m_Devices) {
            if (fault == 0)
                drive->listingFails = [] { return QStringLiteral("503 Service Unavailable"); };
            if (fault == 1)
                drive->transferFails = [&random](const QString&) {
                    return random.Int(0, 2) == 0 ? QStringLiteral("Timeout was reached") : QString();
                };
            drive->isCutShort = fault == 2;
            // Refers to random without copying it, and Calm leaves this hook set, so random must
            // outlive its use.
            drive->frames = [&random] { return random.Int(0, 5); };
        }
    }
    void Calm() override
    {
        for (MemoryDrive* drive : m_Devices) {
            drive->listingFails = {};
            drive->transferFails = {};
            drive->isCutShort = false;
        }
    }

protected:
    MemoryAccount m_Account;
    // Not owned. The account is a base member, so it is built before a derived class's drives and
    // destroyed after them.
    std::vector<MemoryDrive*> m_Devices; ///< their ways to it
};

class DriveInMemory : public HistoryInMemory<CloudHistoryDrive>
{
public:
    DriveInMemory() { m_Devices = {&m_Tablet, &m_Desk}; }
    SyncManagerProvider& Device(int number) override { return *m_Devices[size_t(number)]; }

private:
    MemoryDrive m_Tablet{m_Account};
    MemoryDrive m_Desk{m_Account};
};
