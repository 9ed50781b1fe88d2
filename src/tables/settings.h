// Named constants, servers and result texts.
#pragma once
#include "row.h"

namespace InfozLib {

RECORD(GlobalInfo) {
    Text FIELD(szVariableName);
    int32_t FIELDS(nIdx, nValueType);
    Text FIELD(szValue);
};

RECORD(ReturnValueInfo) { int32_t FIELDS(nTitleIdx, nIdx, nDescIdx, nRetVal); };

RECORD(ServerInfo) {
    Text FIELD(szID);
    int32_t FIELD(nPort);
    Text FIELD(szServiceGroup);
    int32_t FIELDS(nServerGMT, nFrontGroup);
    Text FIELDS(szDBName, szComment_kr, szServerName, szIP);
    int32_t FIELD(nName_Idx);
    Text FIELD(szPW);
    int32_t FIELDS(nIdx, nServerType);
    Text FIELD(szURL);
};

RECORD(GlobalInfo4Ser) {
    Text FIELDS(szCollectDIP, szApple_IAP_Secret, szGoogleSheet_Key);
    int32_t FIELD(nIsRedisUse);
    Text FIELDS(szNotiMail4Ser, szNotiMailTitle, szGoogleSheet_Email, szNotiMail4Client, szPrefix_ServerName);
    Text FIELDS(szCollectDURL, szGoogleSheet_Service);
    int32_t FIELDS(nLocalDB, nCollectDTime);
    Text FIELD(szAndroid_IAB_Public);
    int32_t FIELDS(nIdx, nCollectDPort);
    Text FIELD(szGoogleSheet_PW);
};

RECORD(AssetBundleInfo) {
    int32_t FIELDS(nVersion_Dev, nCRC_Dev);
    Text FIELDS(szURL_Dev, szAssetBundleName, szURL_Kr);
    int32_t FIELDS(nVersion_Kr, nIdx, nCRC_Kr);
};

RECORD(After_GlobalInfo, GlobalInfo){};

RECORD(After_ReturnValueInfoz, ReturnValueInfo){};

RECORD(After_ServerInfoz, ServerInfo){};

}
