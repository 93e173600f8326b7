namespace Varno.Battle;

/// <summary>The card that introduces a boss: himself, his name, and a word about him. Any key or touch ends it, in company for all; nobody waits there for long.</summary>
public sealed class BossIntroUI : VarnoUIBase, IBossIntroScreen
{
    private const int OpenSound = 39, CloseSound = 40;
    private const float LongestInCompany = 6;

    [Bound] private readonly Text textBossName = null!, textBossDesc = null!;
    [Bound] private readonly BossPicture stParent = null!;
    [Bound] private readonly SceneObject goInfo = null!;

    private bool _isClosed;
    private float _shown;

    private static bool IsHome => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_HOMETOP;

    public void Setup(int stageId)
    {
        if (!Data.STAGE_TABLE_DICT.TryGetValue(stageId, out STAGE_TABLE? row))
        {
            IsLock = false;
            CloseUIBase();
            return;
        }
        goInfo.IsOn = true;
        if (row.w_BOSS_INTRO.IsNullString()) return;
        textBossName.Value = LocalizationManager.Instance.GetStr("BOSS_NAME_" + row.w_BOSS_INTRO);
        textBossDesc.Value = LocalizationManager.Instance.GetStr("BOSS_INTRO_" + row.w_BOSS_INTRO);
        if (IsHome) PlayUISE(SystemSE.WINDOW_OPEN);
        else AudioManager.Instance.PlayBattleSE(OpenSound);
        stParent.Show(row.w_BOSS_INTRO);
    }

    /// <summary>A key that was held when the card came doesn't count, and keeps no other one from it.</summary>
    protected override void OnFrame()
    {
        if (InputManager.IsAnyPressed() || !IsHome && StageUpdate.gbIsNetGame && (_shown += GameTime.RealDelta) > LongestInCompany) OnClickCloseBtn();
    }

    public override void OnClickCloseBtn()
    {
        if (IsLock) return;
        if (!_isClosed && IsHome) PlayUISE(SystemSE.WINDOW_CLOSE);
        else if (!_isClosed) AudioManager.Instance.PlayBattleSE(CloseSound);
        _isClosed = true;
        base.OnClickCloseBtn();
    }
}
