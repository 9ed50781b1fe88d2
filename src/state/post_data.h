// The post box: mails that carry rewards, oldest first.
#pragma once
#include "records/hero_content.h"
#include "records/post.h"
#include "rewards.h"

namespace Link {

class PostDataMgr {
public:
    static PostDataMgr& Instance();

    Ptr<_VDL_PostBoxSaveData> postSaveData = Make<_VDL_PostBoxSaveData>(); // the save's own

    List<Ptr<_PostBoxInfo>>& postBoxz() { return postSaveData->postDataz; }
    void CheckExpire();     // lays aside what has run out, and takes back what has not after all
    void SetPostBoxTitle(); // before mails are shown: the texts in the current language
    static std::string ConvertPostMemoData(const Ptr<_PostMemoData>&);
    void UpdateFromServer(const Ptr<_PostBoxInfo>&); // one that came before is not taken again
    void MakePostBox(int32_t nTheTitleIdx, RewardList TheRewardz, int32_t nTheExpireSec, int32_t nTheMemoStringIdx = -1,
                     List<Text> TheMemoParamz = {});
    ERRCODE Open(int64_t nThePostIdx, Ptr<_PostBoxInfo>& OutPostBoxInfo);
    List<Ptr<_PostBoxInfo>> OpenAll(); // those that could be opened
    bool IsNoti();

private:
    void Add(Ptr<_PostBoxInfo>);
};
}
