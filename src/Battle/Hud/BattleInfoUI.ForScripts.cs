namespace Varno.Battle;

/// <summary>What stage scripts ask of the screen.</summary>
public partial class BattleInfoUI
{
    public void FullBossBarHP(int nTime, int tHP, Action? fullcb)
    {
        Later.Call();
        fullcb?.Invoke();
    }
    public void ShowAlwaysHintMsg(string sKey, int nParam1, int nParam2) => Later.Call();
    public void ShowTimeHintMsg(string sKey, int nParam1, int nParam2, float fTime) => Later.Call();
    public void ShowStageStartTimer(float fLimitTime, float fNowTime) => Later.Call();
    public void ShowLRRangeBar(float fFront, float fBack) => Later.Call();
    public void ShowTBRangeBar(float fFront, float fBack) => Later.Call();
}
