namespace Varno.Battle;

/// <summary>A part of the screen that grows clear while the player's hero is behind it, or whoever he aims at.</summary>
public sealed class SeeThrough : Component
{
    private const float Clear = 0.3f, Pace = 6;

    private CanvasGroup _group = null!;

    protected override void OnCreated() => _group = SceneObject.GetOrAdd<CanvasGroup>();

    protected override void OnFrame()
    {
        float goal = Hides() ? Clear : 1, step = Pace * GameTime.Delta;
        _group.Alpha += Math.Clamp(goal - _group.Alpha, -step, step);
    }

    private bool Hides()
    {
        if (StageUpdate.GetMainPlayerVC() is not { Hp: > 0 } hero || VarnoSceneManager.Instance.MainCamera is not { } camera) return false;
        IAimTarget? foe = hero.IAimTargetLogicUpdate;
        return IsBefore(hero.Controller) || Exists(foe) && Exists(foe!.AimTransform) && foe.AimTransform!.SceneObject.GetAbove<Controller2D>() is { } body && IsBefore(body);

        bool IsBefore(Controller2D who)
        {
            Bounds body = who.Collider2D.Bounds;
            return Holds(body.Min) || Holds(body.Center) || Holds(body.Max);
        }

        bool Holds(Vector3 part) => camera.WorldToScreen(part) is var at && FoeHints.Holds(SceneObject.Rect!, new(at.X, at.Y));
    }
}
