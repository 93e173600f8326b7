namespace Varno.Battle;

/// <summary>A Moonstrike comes from the moon behind the stage: its cracks glow, and it grows dark behind whoever fights.</summary>
public sealed class Moonlight : Component
{
    private const float Lasts = 0.6f, In = 0.08f, Out = 0.2f, Dark = 0.4f, Darker = 0.75f, Falls = 0.18f;
    private static readonly int TintColor = Shaders.Id("_Color");

    private readonly PropertyBlock _tint = new();
    private TileRenderer _glow = null!, _dusk = null!;
    private float _time = Lasts, _dark, _darkUntil;

    protected override void OnCreated()
    {
        (_glow, _dusk) = (Transform.Find("Glow")!.SceneObject.Get<TileRenderer>()!, Transform.Find("Dusk")!.SceneObject.Get<TileRenderer>()!);
        Fight.Now.Moon = this;
        Shine(0, 0);
    }

    /// <summary>Sends such an effect down to somebody, and beside him it goes along with him.</summary>
    public void Send(string effect, Transform to, Vector3 beside)
    {
        _time = 0;
        if (VarnoSceneManager.Instance.MainCamera is not { } camera || FxManager.Instance.PlayReturn<FxBase>(effect, to, Quaternion.Identity) is not { } light) return;
        light.Transform.Position = _glow.SeenAt(camera);
        Tweens.Value(light.SceneObject, light.Transform.LocalPosition, beside, Falls, (Vector3 at) => light.Transform.LocalPosition = at);
    }

    /// <summary>Nobody looks at the background now, for so many seconds more.</summary>
    public void Darken(float seconds)
    {
        if (_dark >= _darkUntil) _dark = 0;
        _darkUntil = _dark + seconds + Out;
    }

    protected override void OnFrame()
    {
        if (_time >= Lasts && _dark >= _darkUntil || VarnoGameManager.Instance.IsGamePause) return;
        (_time, _dark) = (Math.Min(Lasts, _time + GameTime.Delta), Math.Min(_darkUntil, _dark + GameTime.Delta));
        Shine(PartOf(_time, Lasts), PartOf(_dark, _darkUntil));
    }

    private static float PartOf(float time, float lasts) => Math.Clamp(Math.Min(time / In, (lasts - time) / Out), 0, 1);

    private void Shine(float moon, float dark)
    {
        Fade(_glow, moon);
        Fade(_dusk, Math.Max(Dark * moon, Darker * dark));
    }

    private void Fade(TileRenderer look, float alpha)
    {
        look.SceneObject.IsOn = alpha > 0;
        _tint.Set(TintColor, new Vector4(1, 1, 1, alpha));
        look.SetProperties(_tint);
    }
}
