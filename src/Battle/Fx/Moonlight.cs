namespace Varno.Battle;

/// <summary>A Moonstrike comes from the moon behind the stage: its cracks glow, and it grows dark behind whoever fights.</summary>
public sealed class Moonlight : Component
{
    private const float Lasts = 0.6f, In = 0.08f, Out = 0.2f, Dark = 0.4f, Falls = 0.18f;
    private static readonly int TintColor = Shaders.Id("_Color");

    private readonly PropertyBlock _tint = new();
    private TileRenderer _glow = null!, _dusk = null!;
    private float _time = Lasts;

    protected override void OnCreated()
    {
        (_glow, _dusk) = (Transform.Find("Glow")!.SceneObject.Get<TileRenderer>()!, Transform.Find("Dusk")!.SceneObject.Get<TileRenderer>()!);
        Fight.Now.Moon = this;
        Shine(0);
    }

    /// <summary>Sends such an effect down to a place.</summary>
    public void Send(string effect, Vector3 to)
    {
        _time = 0;
        if (VarnoSceneManager.Instance.MainCamera is not { } camera || FxManager.Instance.PlayReturn<FxBase>(effect, _glow.SeenAt(camera), Quaternion.Identity) is not { } light) return;
        light.SceneObject.TweenPosition(to, Falls);
    }

    protected override void OnFrame()
    {
        if (_time >= Lasts || VarnoGameManager.Instance.IsGamePause) return;
        _time = Math.Min(Lasts, _time + GameTime.Delta);
        Shine(Math.Clamp(Math.Min(_time / In, (Lasts - _time) / Out), 0, 1));
    }

    private void Shine(float part)
    {
        Fade(_glow, part);
        Fade(_dusk, Dark * part);
    }

    private void Fade(TileRenderer look, float alpha)
    {
        look.SceneObject.IsOn = alpha > 0;
        _tint.Set(TintColor, new Vector4(1, 1, 1, alpha));
        look.SetProperties(_tint);
    }
}
