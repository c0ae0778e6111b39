#include "engine/Machine.h"
#include "engine/Storage.h"
#include "shell/CryptUtils.h"
#include "shell/FileManagerSettings.h"
#include "shell/UserSettings.h"

#include <gtest/gtest.h>
#include <stdexcept>

namespace {

struct CryptUtilsTests : testing::Test
{
    CryptUtilsTests()
    {
        FileManagerSettings::LoadKeys();
        UserSettings::m_UserGuid = QUuid("0f8fad5b-d9cb-469f-a165-70867728950e");
    }
};

TEST_F(CryptUtilsTests, TheKeyIsMixedFromUserMailAndDevice)
{
    const auto withDevice = [](std::string key) {
        const std::string device = Machine::Identifier().toStdString();
        for (size_t i = 0; i < std::min(device.size(), key.size()); i += 3)
            key[i] = device[i];
        return key;
    };
    const auto key = [] {
        const CryptUtils::Key bytes = CryptUtils::GetUserKey();
        return std::string(bytes.begin(), bytes.end());
    };
    if (Machine::Identifier().isEmpty()) // then one is made, for good
        EXPECT_EQ(key(), key());
    else {
        EXPECT_EQ(key(), withDevice("0f8fad5bd9cb469f"));
        UserSettings::ChangeUserAccount(QStringLiteral("an\u00e4@b"));
        EXPECT_EQ(key(), withDevice("af?fbd5bd9cb469f"));
    }
    UserSettings::m_UserGuid = {};
    EXPECT_THROW(CryptUtils::GetUserKey(), std::invalid_argument);
}

TEST_F(CryptUtilsTests, ReadsWhatItWroteAndWhatWasPlain)
{
    const QString path = Storage::Join(Storage::TemporaryFolder(), "cache.json");
    const QString text = QStringLiteral("{\"name\": \"S\u00e3o Paulo\"}");
    EXPECT_FALSE(CryptUtils::ReadJsonLocal(path, true));
    EXPECT_TRUE(CryptUtils::WriteJsonLocalUserOnly(path, text, true));
    EXPECT_FALSE(Storage::Read(path)->contains("name"));
    EXPECT_EQ(CryptUtils::ReadJsonLocalUserOnly(path, true), text);
    UserSettings::ChangeUserAccount("someone@else");
    EXPECT_NE(CryptUtils::ReadJsonLocalUserOnly(path, true), text);
    EXPECT_TRUE(CryptUtils::WriteJsonLocal(path, text, true));
    EXPECT_EQ(CryptUtils::ReadCrypto(*Storage::Read(path), true), text);
    EXPECT_TRUE(CryptUtils::WriteJsonLocal(path, text, false));
    EXPECT_EQ(CryptUtils::ReadJsonLocal(path, true), text);
    EXPECT_FALSE(CryptUtils::WriteJsonLocal(path + "/below", text, true));

    const CryptUtils::Key key = CryptUtils::GetUserKey();
    EXPECT_EQ(CryptUtils::DecryptDataFromBase64(CryptUtils::EncryptAndBase64(text, key), key), text);
    for (const char* foreign : {"", "not Base64!", "AAAA"})
        EXPECT_FALSE(CryptUtils::DecryptDataFromBase64(foreign, key)) << foreign;
}

} // namespace
