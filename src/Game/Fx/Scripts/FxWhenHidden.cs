using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>Plays an effect where its object vanishes.</summary>
public abstract class FxWhenHidden : Component
{
    protected abstract string Fx { get; }
    protected abstract int Ready { get; }

    protected override void OnCreated() => FxManager.Instance.PreloadFx(Fx, Ready);

    protected override void OnDisabled()
    {
        // Without the manager the whole game is ending.
        if (!FxManager.HasInstance || FxManager.Instance.PlayReturn<FxBase>(Fx, Transform.Position, Transform.Rotation) is not { } fx) return;
        fx.SceneObject.Layer = VarnoLayerManager.Instance.DefaultLayer;
    }
}

/// <summary>A block of ice: grows clear and breaks.</summary>
public sealed class ice_in_out : FxWhenHidden
{
    private const float Clear = 0.7f, Seconds = 1;
    private static readonly int ColorId = Shaders.Id("_Color");

    private Material? mMaterial;

    protected override string Fx => "fxice_out";
    protected override int Ready => 10;

    protected override void OnCreated()
    {
        base.OnCreated();
        mMaterial = SceneObject.Get<Renderer>()?.Material;
        if (mMaterial is not null && !mMaterial.Has(ColorId)) mMaterial.Set(ColorId, Color.White);
    }

    protected override void OnEnabled()
    {
        Tweens.CancelOwner(this);
        if (mMaterial is { } ice) Tweens.Value(this, 0, Clear, Seconds, a => ice.Set(ColorId, ice.GetColor(ColorId).Fade(a))).IgnoreTimeScale();
    }
}

/// <summary>The way one of the bosses leaves.</summary>
public sealed class bs011_in_out : FxWhenHidden
{
    protected override string Fx => "fxBS011_Debut";
    protected override int Ready => 2;
}
