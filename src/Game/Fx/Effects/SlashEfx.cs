namespace Varno.Game;

/// <summary>The light that a blade leaves. Each stroke has one of its own; its text tells where it lies and when it comes.</summary>
public sealed class SlashEfx : Component
{
    private const string Folder = "prefab/fx/slash/";

    private static readonly (SlashType Stroke, string Name)[] Strokes =
    [
        (SlashType.StandSlash1, "sla1"), (SlashType.StandSlash2, "sla2"), (SlashType.StandSlash3, "sla3"), (SlashType.StandSlash4, "sla4"), (SlashType.StandSlash5, "sla5"),
        (SlashType.WalkSlash1, "wsla1"), (SlashType.WalkSlash2, "wsla2"), (SlashType.CrouchSlash1, "crsla"), (SlashType.DashSlash1, "dhsla"), (SlashType.JumpSlash1, "jpsla"),
    ];

    private readonly Dictionary<SlashType, ParticleSystem> _lights = [];

    /// <summary>Fetches the lights of a weapon, for a fighter of that size.</summary>
    public void InitSlashData(string effectName, Transform attachPoint, float size)
    {
        Transform.SetParent(attachPoint, keepWorld: false);
        foreach ((SlashType stroke, string name) in Strokes)
        {
            string asset = $"{effectName}_efx_{name}";
            AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(Folder + asset, asset, template =>
            {
                if (template is null || !Exists(this)) return;
                SceneObject made = template.Copy(Transform);
                made.Transform.LocalScale *= size;
                if (made.Get<ParticleSystem>() is not { } light) return;
                // It waits for its stroke.
                light.PlayOnShow = false;
                light.Stop(how: ParticleStop.EmittingAndClear);
                _lights[stroke] = light;
            });
        }
    }

    /// <summary>Shows the light of a stroke. What is left of the last one goes out by itself.</summary>
    public void ActivateMeleeEffect(SlashType stroke, Quaternion rotation)
    {
        DeActivateMeleeEffect();
        Transform.LocalRotation = rotation;
        if (_lights.TryGetValue(stroke, out ParticleSystem? light)) light.Play();
    }

    public void DeActivateMeleeEffect()
    {
        foreach (ParticleSystem light in _lights.Values) light.Stop();
    }
}
