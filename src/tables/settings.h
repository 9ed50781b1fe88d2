// Constants, result texts, servers, sounds and bundles.
#pragma once
#include "row.h"

namespace InfozLib {

// The named constants, see global_value.h.
RECORD(GlobalInfo) {
    Text FIELD(szVariableName); // "nDefaultCash"
    int32_t FIELDS(nIdx, nValueType);
    Text FIELD(szValue);
};
// By name.
RECORD(After_GlobalInfo, GlobalInfo){};

// What a player is told about a result.
RECORD(ReturnValueInfo) {
    int32_t FIELD(nTitleIdx); // -1: the usual title
    int32_t FIELDS(nIdx, nDescIdx);
    int32_t FIELD(nRetVal); // ERRCODE
};
// By result code.
RECORD(After_ReturnValueInfoz, ReturnValueInfo){};

RECORD(SoundInfo) {
    Text FIELD(szSFXName);
    int32_t FIELD(nIdx);
};

RECORD(EffectInfo) {
    Text FIELD(szEffectPrefabName);
    int32_t FIELD(nIdx);
};

// The country of a device's language.
RECORD(NationalFlagInfo) {
    Text FIELDS(szFlagImgName, szNationAlpha2, szNationAlpha3);
    int32_t FIELD(nNation);
    Text FIELD(szSystemLanguage); // "German"
    int32_t FIELD(nIdx);
};

RECORD(AssetBundleInfo) {
    int32_t FIELDS(nVersion_Dev, nCRC_Dev);
    Text FIELDS(szURL_Dev, szAssetBundleName, szURL_Kr);
    int32_t FIELDS(nVersion_Kr, nIdx, nCRC_Kr);
};

// By the asset's name in lower case: the bundle that holds it.
RECORD(After_AssetBundleList) { Text FIELD(szName); };

// Servers of the older game. Addresses and accounts stay out of logs.

RECORD(ServerInfo) {
    Text FIELD(szID, "szID", record::Secret);
    int32_t FIELD(nPort);
    Text FIELD(szServiceGroup);
    int32_t FIELDS(nServerGMT, nFrontGroup);
    Text FIELD(szDBName, "szDBName", record::Secret);
    Text FIELDS(szComment_kr, szServerName);
    Text FIELD(szIP, "szIP", record::Secret);
    int32_t FIELD(nName_Idx);
    Text FIELD(szPW, "szPW", record::Secret);
    int32_t FIELDS(nIdx, nServerType);
    Text FIELD(szURL, "szURL", record::Secret);
};
RECORD(After_ServerInfoz, ServerInfo){};

RECORD(GlobalInfo4Ser) {
    Text FIELD(szCollectDIP, "szCollectDIP", record::Secret);
    Text FIELD(szApple_IAP_Secret, "szApple_IAP_Secret", record::Secret);
    Text FIELD(szGoogleSheet_Key, "szGoogleSheet_Key", record::Secret);
    int32_t FIELD(nIsRedisUse);
    Text FIELD(szNotiMail4Ser, "szNotiMail4Ser", record::Secret);
    Text FIELD(szNotiMailTitle, "szNotiMailTitle", record::Secret);
    Text FIELD(szGoogleSheet_Email, "szGoogleSheet_Email", record::Secret);
    Text FIELD(szNotiMail4Client, "szNotiMail4Client", record::Secret);
    Text FIELD(szPrefix_ServerName, "szPrefix_ServerName", record::Secret);
    Text FIELD(szCollectDURL, "szCollectDURL", record::Secret);
    Text FIELD(szGoogleSheet_Service, "szGoogleSheet_Service", record::Secret);
    int32_t FIELDS(nLocalDB, nCollectDTime);
    Text FIELD(szAndroid_IAB_Public, "szAndroid_IAB_Public", record::Secret);
    int32_t FIELDS(nIdx, nCollectDPort);
    Text FIELD(szGoogleSheet_PW, "szGoogleSheet_PW", record::Secret);
};

}
