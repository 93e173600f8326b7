using Varno.Game.Stages;

namespace Varno.Screens.Challenges;

/// <summary>A boss who wants another try, and the stars that the player has from him. One who isn't ready yet is only a shape.</summary>
public sealed class BossChallengeUnit : Component
{
    private const float MoveTime = 0.2f, GrowTime = 0.3f;
    private const string AssetBossHead = "BossHead_";
    private static readonly Vector3 AppearFrom = new(131, 17, 0);

    [Bound] private OldTape copy = null!;
    [Bound] private CanvasGroup moving = null!;
    [Bound] private SceneObject locked = null!;
    [Bound] private StarClearComponent starClearComponent = null!;

    private Action? _clicked;

    public void Setup(STAGE_TABLE? stage, bool canChallenge, Action clicked)
    {
        SceneObject.IsOn = stage is not null;
        if (stage is null) return;
        _clicked = clicked;
        // Whoever has given all his stars is only tired.
        locked.IsOn = !canChallenge && !StageHelper.Instance.HasAllStars(stage);
        copy.Head.Load(AssetBundleScriptableObject.Instance.m_iconBossHead, $"{AssetBossHead}{stage.n_SUB:00}", canChallenge);
        copy.Play(canChallenge && IsCast(stage));
        starClearComponent.SetActiveStar(StageHelper.Instance.StarsOf(stage));
    }

    /// <summary>Casts are clay copies of the crew.</summary>
    private static bool IsCast(STAGE_TABLE stage) =>
        int.TryParse(stage.w_BOSS_INTRO, out int boss) && Data.MOB_TABLE_DICT.GetValueOrDefault(boss)?.s_ICON.StartsWith("icon_boss_cast_", StringComparison.Ordinal) == true;

    /// <summary>Comes in from the side, a little later than the one before.</summary>
    public void Appear(float wait)
    {
        Transform rect = moving.Transform;
        (moving.Alpha, rect.LocalPosition, rect.LocalScale) = (0, AppearFrom, Vector3.Zero);
        Tweens.Value(this, AppearFrom, Vector3.Zero, MoveTime, (Vector3 at) => rect.LocalPosition = at).Delay(wait).OnComplete(() => VarnoUIBase.PlayUISE(SystemSE.CURSOR));
        Tweens.Value(this, Vector3.Zero, Vector3.One, GrowTime, (Vector3 size) => rect.LocalScale = size).Delay(wait).With(Ease.BackOut);
        Tweens.Value(this, 0, 1, MoveTime, alpha => moving.Alpha = alpha).Delay(wait);
    }

    /// <summary>Whoever turns to another page doesn't hear him arrive.</summary>
    protected override void OnDisabled() => Tweens.CancelOwner(this);

    /// <summary>Stands where he belongs at once.</summary>
    public void Settle()
    {
        Tweens.CancelOwner(this);
        (moving.Alpha, moving.Transform.LocalPosition, moving.Transform.LocalScale) = (1, Vector3.Zero, Vector3.One);
    }

    public void OnClickUnit() => _clicked?.Invoke();
}
