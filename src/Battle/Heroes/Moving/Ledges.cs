namespace Varno.Battle;

/// <summary>Drops through ledges and jumps up through them. Meanwhile the model is drawn behind them.</summary>
public sealed class Ledges(VarnoCharacter hero)
{
    /// <summary>Parts of a ledge of that name hide nobody.</summary>
    private const string PlainPart = "a_colliderObj";
    private const float Below = 0.1f;

    private Routine? _behind;

    /// <summary>Lets go of the ledge that he stands on.</summary>
    public void Drop()
    {
        hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
        hero.Controller.JumpThrough = true;
        hero.Jump.Count = 1;
        Vector3 at = hero.Transform.Position;
        Hit2D ledge = VarnoBattleUtility.RaycastIgnoreSelf(new(at.X, at.Y), -Vector2.UnitY, Below, hero.Controller.collisionMaskThrough, hero.Transform);
        if (!ledge.Found || ledge.Collider!.SceneObject.Name != PlainPart) StartJumpThroughCoroutine();
    }

    /// <summary>A jump begins below a ledge.</summary>
    internal void RiseThrough()
    {
        if (!hero.Controller.JumpUPThrough) return;
        if (_behind is null) StartJumpThroughCoroutine();
        else if (hero.Dash.Chance < 1) Restart();
    }

    /// <summary>Draws him behind ledges until he stands again.</summary>
    public void StartJumpThroughCoroutine()
    {
        Draw(VarnoLayerManager.Instance.RenderSPEnemy);
        Restart();
    }

    private void Restart()
    {
        hero.StopRoutine(_behind);
        _behind = hero.StartRoutine(WaitJumpUPThrough());
    }

    private IEnumerator<Wait?> WaitJumpUPThrough()
    {
        do yield return Wait.EndOfFrame;
        while (hero.CurMainStatus is not (MainStatus.FALL or MainStatus.IDLE or MainStatus.WALLGRAB));
        while (!hero.Motion.Stands && hero.CurMainStatus != MainStatus.WALLGRAB) yield return Wait.EndOfFrame;
        Draw(VarnoLayerManager.Instance.RenderPlayer);
        hero.Controller.JumpUPThrough = false;
        _behind = null;
    }

    private void Draw(int layer)
    {
        if (hero.ModelTransform is { } model) Layers.SetAll(model.SceneObject, layer);
    }
}
