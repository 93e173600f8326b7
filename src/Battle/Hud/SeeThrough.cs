namespace Varno.Battle;

/// <summary>A part of the screen that grows clear while the player's hero, a foe or whatever he aims at is behind it.</summary>
public sealed class SeeThrough : Component
{
    private const float Clear = 0.3f, Pace = 6;

    /// <summary>It makes room for all that is drawn of a Warden: many a head reaches far above the box that can be hit.</summary>
    [TemplateField] public bool ForHeads;
    /// <summary>It grows clear only while the player uses keys: else he has to find it.</summary>
    [TemplateField] public bool OnlyRead;

    private CanvasGroup _group = null!;

    protected override void OnCreated() => _group = SceneObject.GetOrAdd<CanvasGroup>();

    protected override void OnFrame()
    {
        float goal = Hides() ? Clear : 1, step = Pace * GameTime.Delta;
        _group.Alpha += Math.Clamp(goal - _group.Alpha, -step, step);
    }

    private bool Hides()
    {
        if (OnlyRead && !InputManager.Instance.AreKeysInUse || StageUpdate.GetMainPlayerVC() is not { Hp: > 0 } hero || VarnoSceneManager.Instance.MainCamera is not { } camera) return false;
        if (IsBefore(hero.Controller)) return true;
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
            if (entry.mEnemy is { Hp: > 0, IsWorking: true } foe && (IsBefore(foe.Controller) || ForHeads && foe.IsBoss && IsBeforePart(foe))) return true;
        IAimTarget? aim = hero.IAimTargetLogicUpdate;
        return Exists(aim) && Exists(aim!.AimTransform) && aim.AimTransform!.SceneObject.GetAbove<Controller2D>() is { } part && IsBefore(part);

        bool IsBeforePart(EnemyControllerBase warden)
        {
            if (warden.ModelTransform?.SceneObject.Get<Figure>() is not { } figure) return false;
            foreach (SkinnedRenderer? part in figure.Parts)
                if (part is { IsWorking: true } && IsOver(part.Bounds)) return true;
            return false;
        }

        bool IsBefore(Controller2D who) => IsOver(who.Collider2D.Bounds);

        bool IsOver(Bounds body)
        {
            (Vector2 low, Vector2 high, Rect own) = (Place(body.Min), Place(body.Max), SceneObject.Rect!.Rect);
            return low.X < own.Max.X && high.X > own.Min.X && low.Y < own.Max.Y && high.Y > own.Min.Y;
        }

        Vector2 Place(Vector3 point) => camera.WorldToScreen(point) is var at ? SceneObject.Rect!.ScreenToLocal(new(at.X, at.Y)) : default;
    }
}
