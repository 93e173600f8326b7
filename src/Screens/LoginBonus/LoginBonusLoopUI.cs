using Varno.Game.Missions;

namespace Varno.Screens.LoginBonus;

/// <summary>The ordinary login bonus: seven days, again and again, handed out by Tiri.</summary>
public sealed class LoginBonusLoopUI : LoginBonusUI, IPresentsScreen
{
    public static readonly ScreenId<LoginBonusLoopUI> Id = new("UI_LoginBonusLoop");

    public const int BONUS_LOOP_SUB_TYPE = 0, BONUS_LOOP_COUNT = 7;
    private const int GoodMorning = 42;

    [Bound] private LoginBonusUnit[] unit = null!;
    /// <summary>Where Tiri stands.</summary>
    [Bound] private RectTransform stParent = null!;

    private List<MISSION_TABLE> listMission = [];

    public void Setup(int p_todayRewardIdx, List<MISSION_TABLE> p_listMission)
    {
        listMission = p_listMission;
        StandNaviDb.Load(stParent, tiri =>
        {
            tiri?.Play(0);
            Begin(p_todayRewardIdx % BONUS_LOOP_COUNT);
        });
    }

    public void ShowWeek()
    {
        CloseSE = SystemSE.WINDOW_CLOSE;
        listMission = MissionHelper.Instance.GetMissionByTypeAndSubType(MissionType.LoginBouns, BONUS_LOOP_SUB_TYPE);
        int counted = listMission.Count > 0 ? MissionHelper.Instance.GetMissionCounter(listMission[0].n_COUNTER) : 0;
        StandNaviDb.Load(stParent, tiri => tiri?.Play(0));
        Look((counted - 1) % BONUS_LOOP_COUNT);
    }

    protected override IEnumerable<LoginBonusUnit> Days(int today)
    {
        for (int i = 0; i < Math.Min(unit.Length, listMission.Count); i++)
        {
            unit[i].Setup(i + 1, listMission[i].n_ITEMID_1, listMission[i].n_ITEMCOUNT_1, i < today);
            yield return unit[i];
        }
    }

    protected override void Greet() => AudioManager.Instance.Play(AudioManager.NAVI_MENU, GoodMorning);
}
