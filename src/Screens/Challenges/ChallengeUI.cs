using Varno.Game.Events;
using Varno.Game.Mosaic;
using Varno.Game.Rooms;
using Varno.Screens.Heroes;

namespace Varno.Screens.Challenges;

/// <summary>The ways to measure oneself: Rematch, the Hot Stairs and the Candle Run, a page each. The Mosaic lies next door.</summary>
public sealed class ChallengeUI : VarnoUIBase, IRematchScreen
{
    private const int Song = 41;

    [Bound] private Toggle[] tabs = [];
    [Bound] private ChallengePage[] pages = [];
    [Bound] private TabMark[] marks = [];
    [Bound] private TabMark mosaicMark = null!;
    [Bound] private SceneObject TabSpeedEventImage = null!;

    private static VarnoBattleServerManager Battle => VarnoBattleServerManager.Instance;

    /// <summary>The page of Rematch is remembered, also for the next game.</summary>
    public int NowPage { set => ((RematchPage)pages[0]).Turn(value); }

    public bool TurnTo(STAGE_TABLE boss) => ((RematchPage)pages[0]).TurnTo(boss);

    public override bool TakesEnter => true;

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.SWITCH_SCENE, CloseUIBase);
        this.Hear(EventManager.ID.PLAYER_LEVEL_UP, ShowMarks);
        // With a new day heroes have slept, with a new week there is another course.
        this.Hear(EventManager.ID.CHANGE_DAY, () =>
        {
            TabSpeedEventImage.IsOn = CandlePage.Occasion is not null;
            pages[Shown].Open();
        });
    }

    /// <summary>A way through other pages may have led to another challenge meanwhile.</summary>
    protected override void OnReturned() => Battle.CurrentChallengeTab = Shown;

    private int Shown => Array.FindIndex(pages, static page => page.SceneObject.IsOn);

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        PlayOwnMusic(AudioManager.BGM01, Song);
        for (int i = 0; i < tabs.Length; i++) tabs[i].Show(pages[i].IsThere);
        ShowMarks();
        TabSpeedEventImage.IsOn = CandlePage.Occasion is not null;
        // Whoever comes back from a battle finds the page that led there.
        int tab = Math.Clamp(Battle.CurrentChallengeTab, 0, pages.Length - 1);
        if (!pages[tab].IsThere || OpensAt(pages[tab].Level) is not null) tab = 0;
        for (int i = 0; i < tabs.Length; i++) tabs[i].SetQuietly(i == tab);
        OnTab(tab);
    }

    private void ShowMarks()
    {
        for (int i = 0; i < marks.Length; i++) marks[i].Show(OpensAt(pages[i].Level), false);
        mosaicMark.Show(OpensAt(VarnoConst.RECORD_OPEN_LV), false);
    }

    private static string? OpensAt(int level) => Player.GetLV() < level ? Texts.GetStr("RESTRICT_PLAYER_RANK", level) : null;

    public void OnTab(int tab)
    {
        Battle.CurrentChallengeTab = tab;
        for (int i = 0; i < pages.Length; i++) pages[i].SceneObject.IsOn = i == tab;
        pages[tab].Open();
    }

    public void OnClickDeepRecordBtn() => DeepRecordHelper.Instance.RetrieveRecordGridInfoReq(true);

    protected override void OnRemoved()
    {
        VarnoPlayerLocalData.Instance.Save();
        base.OnRemoved();
    }
}

/// <summary>One of the challenges.</summary>
public abstract class ChallengePage : Component
{
    /// <summary>Whether there is such a challenge at all just now.</summary>
    public virtual bool IsThere => true;
    /// <summary>The player's level that opens it.</summary>
    public virtual int Level => 0;

    /// <summary>The player has turned to this page, or comes back to it.</summary>
    public abstract void Open();

    /// <inheritdoc cref="VarnoUIBase.StandBefore"/>
    protected void StandBefore(string? place) => SceneObject.GetAbove<ChallengeUI>()?.StandBefore(place);
}
