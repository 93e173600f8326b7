namespace Varno.Battle;

/// <summary>The number that rises over whoever was hit, with a word over it when the hit was special.</summary>
public sealed class VisualDamage : PoolBaseObject
{
    public enum DamageType { Normal, Zor, Recover, Reduce, Miss, Resist }

    private const float Rise = 0.5f, FadeFrom = 0.2f, FadeTime = 0.3f, BelowSigns = 0.62f, Beside = 2;

    [Bound] private readonly Text text = null!, textTitle = null!;

    private Vector2 _point;
    private float _since;
    private int _side;
    private Color _color;

    /// <summary>Shows a hit. Ours are red, theirs white, so that nobody has to look twice.</summary>
    public void Setup(Vector2 p_point, int p_value, int layerMask, DamageType damageType)
    {
        (_point, _since, _side) = (p_point, 0, layerMask);
        // Whoever was missed, or has kept a hit off wholly, reads the word alone.
        text.Value = damageType == DamageType.Resist || damageType is DamageType.Reduce or DamageType.Miss && p_value <= 0 ? "" : Math.Max(0, p_value).Grouped();
        textTitle.Value = VisualDamageSystem.Caption(damageType);
        _color = Theme.Color(damageType switch
        {
            DamageType.Normal or DamageType.Zor when VisualDamageSystem.IsOurs(layerMask) => "ember",
            DamageType.Zor => "gold",
            DamageType.Recover => "mint",
            DamageType.Reduce or DamageType.Resist => "lilac",
            DamageType.Miss => "mist",
            _ => "porcelain",
        });
        Place();
        if (damageType != DamageType.Recover) return;
        // Foes mend, too, also where nobody sees them.
        SoundEmitter source = SceneObject.GetOrAdd<SoundEmitter>();
        source.Initial(VarnoSSType.HIT);
        source.PlaySE(AudioManager.BATTLE_SE, "bt_hp02");
    }

    /// <summary>It still rises over the same fighter, or over one of his side who stands beside him.</summary>
    public bool IsOver(Vector2 point, int layerMask) => !IsParked && _side == layerMask && Math.Abs(_point.X - point.X) < Beside;

    /// <summary>How far another one has to stand aside to leave it free.</summary>
    public float Width => 1.05f * MathF.Max(text.PreferredSize.X * text.Transform.WorldScale.X, textTitle.PreferredSize.X * textTitle.Transform.WorldScale.X);

    /// <summary>How much of it would be beyond the picture's edge if it stood so far aside.</summary>
    public float Beyond(float aside) => VarnoSceneManager.Instance.MainCamera is not { } camera ? 0
        : Math.Max(0, Math.Abs(_point.X + aside - camera.Transform.Position.X) + text.PreferredSize.X / 2 * text.Transform.WorldScale.X - StageHelper.Instance.fCameraWHalf);

    /// <summary>How much of another one it would cover if it stood so far aside. All rise alike, so that stays.</summary>
    public float Covers(VisualDamage other, float aside)
    {
        float covered = 0;
        foreach (Text own in new[] { text, textTitle })
        {
            foreach (Text its in new[] { other.text, other.textTitle })
                if (Box(own, aside).Cut(Box(its, 0)) is { Width: > 0, Height: > 0 } part) covered += part.Width * part.Height;
        }
        return covered;

        static Rect Box(Text letters, float aside)
        {
            const float Letter = 0.75f;
            if (letters.Value.Length == 0) return default;
            Vector2 half = new Vector2(letters.PreferredSize.X, letters.Style.Size * Letter) / 2 * letters.Transform.WorldScale.X;
            Vector2 middle = new(letters.Transform.Position.X + aside, letters.Transform.Position.Y);
            return Rect.Between(middle - half, middle + half);
        }
    }

    public void StepAside(float way)
    {
        _point.X += way;
        Place();
    }

    protected override void OnFrame()
    {
        if (IsParked) return;
        _since += GameTime.Delta;
        if (_since < Rise) Place();
        else BackToPool();
    }

    private void Place()
    {
        float done = _since / Rise;
        // The bars and signs above would cover it.
        float roof = VarnoSceneManager.Instance.MainCamera is { } camera ? camera.Transform.Position.Y + StageHelper.Instance.fCameraHHalf * BelowSigns - 1 : float.MaxValue;
        Transform.Position = new(_point.X, MathF.Min(_point.Y + 0.5f, roof) + done, done * 0.045f);
        text.Color = textTitle.Color = _color.Fade(1 - Math.Clamp((_since - FadeFrom) / FadeTime, 0, 1));
    }
}
