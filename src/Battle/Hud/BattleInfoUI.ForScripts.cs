namespace Varno.Battle;

/// <summary>What stage scripts ask of the screen.</summary>
public partial class BattleInfoUI
{
    [Bound] private readonly StageHints hints = null!;
    [Bound] private readonly StageArt art = null!;

    /// <summary>The bosses' bars fill up; then their music begins, and whoever waits for it goes on.</summary>
    public void FullBossBarHP(int nTime, int tHP, Action? fullcb) => bosses.Fill(tHP, () =>
    {
        PlayMusic(NowStageTable?.s_BOSSBATTLE_BGM, "bgm_st_boss01");
        fullcb?.Invoke();
    });

    public void ShowAlwaysHintMsg(string sKey, int nParam1, int nParam2) => hints.ShowLasting(sKey, nParam1, nParam2);
    public void ShowTimeHintMsg(string sKey, int nParam1, int nParam2, float fTime, bool isLow = false) => hints.ShowTimed(sKey, nParam1, nParam2, fTime, isLow);
    public void ShowArt(StageCtrlInsTruction step, Action shown) => art.Show(step, shown);
    internal bool ShowsArt => art.Transform.ChildCount > 0;
    public void CloseArt(string name, int number) => art.Close(name, number);
    public bool CountsUp => clock.CountsUp;
    public void ShowStageStartTimer(float fLimitTime, float fNowTime) => clock.CountUp(fLimitTime, fNowTime);
    public void ShowLRRangeBar(float fFront, float fBack) => hints.ShowAcross(fFront, fBack);
    public void ShowTBRangeBar(float fFront, float fBack) => hints.ShowUpward(fFront, fBack);
}
