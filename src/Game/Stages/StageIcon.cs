namespace Varno.Game.Stages;

/// <summary>A stage on the map of an area.</summary>
public sealed class StageIcon : Component
{
    public enum STAGE_STATUS { LOCKED = 0, OPEN = 1, NEWSTAGE = 2, PERFECT = 3 }

    private const uint StarBits = 0x7F;
    private const int AllStars = 3;
    private const float FadeSeconds = 0.2f, GlowEnd = -0.5f, GlowSize = 1.8f, BossSize = 1.15f;
    /// <summary>Little more than a shape with a fire in it.</summary>
    private static readonly Color InTheDark = new(0.4f, 0.36f, 0.5f);

    [Bound] private Image m_cleared = null!, m_newStage = null!, m_background = null!, m_boss = null!;
    [Bound] private RectTransform m_starsRoot = null!, m_locked = null!;
    /// <summary>The player, who stands where the story goes on.</summary>
    [Bound] private PlayerIconBase m_here = null!;
    [Bound] private Text m_stageNumber = null!;
    [Bound] private Button stageBtn = null!;
    [Bound(Optional = true)] private StarClearComponent? stars;

    private readonly List<int> m_tweenIdList = [];
    private int m_fadeId;
    private STAGE_TABLE? m_stageTable;
    private Image? m_glowObject;
    private STAGE_STATUS m_stageStatus;

    /// <summary>Its button, if the story goes on here.</summary>
    public Button? Next => SceneObject.IsOn && m_here.SceneObject.IsOn ? stageBtn : null;
    /// <summary>Its button, if the player has fought here last.</summary>
    public Button? Last => SceneObject.IsOn && m_stageTable?.n_ID == StageHelper.Instance.nLastStageID ? stageBtn : null;

    protected override void OnStarted()
    {
        // The mark lies below its number.
        stageBtn.Body = SceneObject.Rect;
        Setup();
    }

    protected override void OnRemoved() => StopTweenAnim();

    public void Setup() => SetStatus(m_stageStatus);

    /// <summary>Shows a stage as far as the player has come with it.</summary>
    public void SetStageInfo(STAGE_TABLE stage)
    {
        m_stageTable = stage;
        StopTweenAnim();
        m_stageNumber.Value = $"{stage.n_MAIN}-{stage.n_SUB}";
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(AssetBundleScriptableObject.Instance.m_iconStageBg, stage.s_ICON, sprite =>
        {
            if (!Exists(this) || m_stageTable != stage) return;
            m_background.Sprite = sprite;
            m_background.Show(sprite is not null);
        });
        Dictionary<int, StageInfo> records = Net.dicStage;
        NetStageInfo? record = records.GetValueOrDefault(stage.n_ID)?.netStageInfo;
        int earned = BitOperations.PopCount((uint)(record?.Star ?? 0) & StarBits);
        SetStarNum(earned);
        bool open = record is not null || stage.s_PRE.IsNullString() || int.TryParse(stage.s_PRE, out int before) && records.GetValueOrDefault(before)?.netStageInfo?.ClearCount >= 1;
        m_here.Show(open && (record?.ClearCount ?? 0) == 0);
        m_here.Setup(Net.playerInfo.netPlayerInfo?.PortraitID ?? 0);
        SetStatus(!open ? STAGE_STATUS.LOCKED : earned >= AllStars ? STAGE_STATUS.PERFECT : STAGE_STATUS.OPEN);
    }

    /// <summary>Whoever holds a stage looks out of it, and it is larger than the others. Those who want another try have sat for a portrait.</summary>
    public void SetBossStage(bool isBoss)
    {
        Transform.LocalScale = new(isBoss ? BossSize : 1);
        m_boss.Show(isBoss);
        if (isBoss && Data.STAGE_TABLE_DICT.Values.FirstOrDefault(s => s.n_TYPE == (int)StageType.BossChallenge && s.w_BOSS_INTRO == m_stageTable?.w_BOSS_INTRO) is { } rematch)
            m_boss.Load(AssetBundleScriptableObject.Instance.m_iconBossHead, $"BossHead_{rematch.n_SUB:00}", IsUnlocked() ? Color.White : InTheDark);
    }

    public void SetStarNum(int n) => stars?.SetActiveStar(n);
    public STAGE_STATUS GetStatus() => m_stageStatus;
    public bool IsUnlocked() => m_stageStatus != STAGE_STATUS.LOCKED;

    public void SetStatus(STAGE_STATUS status)
    {
        m_stageStatus = status;
        m_starsRoot.Show(IsUnlocked());
        m_locked.Show(!IsUnlocked());
        m_background.Show(m_background.Sprite is not null);
        m_background.IsUnfired = !IsUnlocked();
        m_cleared.Show(status is STAGE_STATUS.OPEN or STAGE_STATUS.PERFECT);
        m_newStage.Show(false);
        if (status == STAGE_STATUS.NEWSTAGE) PlayNewStageEffect(1);
    }

    /// <summary>A light that spreads from a stage that has just opened.</summary>
    public void PlayNewStageEffect(float t)
    {
        StopGlow();
        m_newStage.Show(true);
        m_glowObject ??= m_newStage.SceneObject.Copy(m_newStage.Transform.Parent).Get<Image>()!;
        Image glow = m_glowObject;
        glow.Show(true);
        // A ring: a filled light would lie like a grey plate on the map.
        glow.Sprite = m_cleared.Sprite;
        glow.Transform.LocalScale = Vector3.One;
        glow.Transform.SiblingIndex = m_newStage.Transform.SiblingIndex + 1;
        m_tweenIdList.Add(Tweens.Value(this, 1, GlowEnd, t, a => glow.Color = m_newStage.Color.Fade(Math.Max(0, a))).Repeat(Loop.Restart).Id);
        m_tweenIdList.Add(glow.SceneObject.TweenScale(new(GlowSize, GlowSize, 1), t).Repeat(Loop.Restart).OnComplete(() => glow.Show(false)).Id);
    }

    /// <summary>Stages come into sight one after the other.</summary>
    public void PlayEnableEffect(float wait)
    {
        CanvasGroup group = SceneObject.GetOrAdd<CanvasGroup>();
        Tweens.Cancel(m_fadeId);
        m_fadeId = group.FadeIn(FadeSeconds).Delay(wait).Id;
    }

    public void StopTweenAnim()
    {
        Tweens.Cancel(m_fadeId, complete: true);
        StopGlow();
    }

    private void StopGlow()
    {
        foreach (int id in m_tweenIdList) Tweens.Cancel(id, complete: true);
        m_tweenIdList.Clear();
    }

    public void OnClickStage()
    {
        if (m_stageTable is { } stage) UI.Open(StageScreens.Stage, popup => popup.Setup(stage));
    }
}
