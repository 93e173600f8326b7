namespace Varno.Battle;

/// <summary>What tells where the fight is: warnings, who is coming, the way on, and foes beyond the screen.</summary>
public partial class BattleInfoUI
{
    private const int Caution = 1;

    [Bound] private readonly WarningBanner warning = null!;
    [Bound] private readonly FightSign sign = null!;
    [Bound] private readonly FoeHints foeHints = null!;

    private void ListenToSignals()
    {
        this.HearAlways<int, NotifyCallBack?>(EventManager.ID.STAGE_EVENT_WARING, EventCallBack);
        this.HearAlways<int, NotifyCallBack>(EventManager.ID.STAGE_SHOW_ENEMYINFO, EventShowEnemyInfo);
        this.HearAlways<EventManager.BattleInfoUpdate>(EventManager.ID.BATTLE_INFO_UPDATE, sign.Turn);
        this.HearAlways<bool>(EventManager.ID.GAME_PAUSE, HoldSounds);
        this.HearAlways<int, int>(EventManager.ID.STAGE_PLAYER_INFLAG_RANGE, flags.Gain);
    }

    /// <summary>The music stops, the banner flies by, and the boss's own music begins. Then whoever waited goes on.</summary>
    private void EventCallBack(int nType, NotifyCallBack? ncb)
    {
        const int ModestStage = 15031;
        bool isCaution = nType == Caution;
        (string sheet, string cue) = Tune(NowStageTable?.s_BOSSENTRY_BGM, isCaution ? "bgm_st_boss02" : "bgm_st_boss01");
        // Where he waits at the door his music plays already.
        if (cue != AudioManager.Instance.bgmCue) AudioManager.Instance.StopBGM();
        if (!isCaution || NowStageTable?.n_MAIN != ModestStage) IsBossAppear = AudioManager.Instance.IsBossAppear = true;
        warning.Show(isCaution, () =>
        {
            // A stage that is won meanwhile keeps its jingle, but its script must end all the same.
            if (!IsPlayClearBgm) AudioManager.Instance.PlayBGM(sheet, cue);
            ncb?.CallCB();
        });
        // "Caution" may only mean: run.
        if (!isCaution) GenericEventManager.Instance.NotifyEvent(EventManager.ID.BATTLE_INFO_UPDATE, new EventManager.BattleInfoUpdate { nType = FightSign.Battle });
    }

    /// <summary>A boss falls. If he was the last one, nobody is called to fight any more.</summary>
    internal void EndFight()
    {
        if (!IsBossLeft) sign.EndFight();
    }

    private static bool IsBossLeft => Fight.Now.Foes.Exists(static foe => foe.mEnemy is { IsBoss: true, Hp: > 0 });

    /// <summary>"SHEET,CUE" of a table, or else a tune that all stages have.</summary>
    private static (string Sheet, string Cue) Tune(string? named, string otherwise) =>
        VarnoTableHelper.Instance.ParseSE(named) is [{ Length: > 0 } sheet, var cue, ..] ? (sheet, cue) : ("BGM00", otherwise);

    private static void PlayMusic(string? named, string otherwise)
    {
        (string sheet, string cue) = Tune(named, otherwise);
        AudioManager.Instance.PlayBGM(sheet, cue);
    }

    /// <summary>Has the introduction at hand when the stage has one.</summary>
    public void InitEnemyInfo(int nStageID)
    {
        if (Data.STAGE_TABLE_DICT.GetValueOrDefault(nStageID) is not { n_TYPE: not (int)StageType.Tower, w_BOSS_INTRO: var boss } || boss.IsNullString()) return;
        StageResManager.LoadUI(StageScreens.BossIntro);
        (string bundle, string name) = BossPicture.Of(boss);
        StageResManager.LoadObject(bundle, name);
    }

    private void EventShowEnemyInfo(int param, NotifyCallBack ncb) => UI.Open(StageScreens.BossIntro, intro => intro.Setup(StageHelper.Instance.nLastStageID), closed: () =>
    {
        // Some fight at once.
        _heldAt = GameTime.RealNow;
        ncb.CallCB();
    });

    public void ShowEnemyHint() => foeHints.SceneObject.IsOn = true;
}
