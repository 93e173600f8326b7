using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>The light that a blade leaves, one for each kind of swing.</summary>
public sealed class SlashEfx : Component
{
    private const string Folder = "prefab/fx/slash/", Collider = "slashcollider";
    private const int CrouchRecord = 5;

    /// <summary>One light with what belongs to it.</summary>
    private sealed class Slash(SceneObject o)
    {
        public readonly Transform Transform = o.Transform;
        public readonly ParticleSystem Particles = o.Get<ParticleSystem>()!;
        public readonly SceneObject? Collider = o.Transform.FindDeep(SlashEfx.Collider, contains: true)?.SceneObject;
        public readonly Transform? Second = o.Get<SlashEffect>()?.EffectList.FirstOrDefault();
        public readonly Vector3 Rest = o.Transform.LocalPosition;

        public void Stop()
        {
            Particles.Stop();
            if (Collider is not null) Collider.IsOn = false;
        }
    }

    // The second one serves a swing that starts while the light of the last one is still there.
    private Slash? slash, slash2, jpslash, wslash1, wslash2;
    private SlashDataInfo[] Slash_List = [];
    private float ModelScale = 1, PositionRate = 1;
    private bool is_male;

    private bool IsLoaded => slash is not null && slash2 is not null && jpslash is not null && wslash1 is not null && wslash2 is not null;

    public void InitSlashData(string effectName, bool isMale, Transform attachPoint, float scaleX, float scaleY, float scaleZ)
    {
        ModelScale = scaleX;
        Load(effectName + "_efx_sla", s => slash = s, s => slash2 = s);
        Load(effectName + "_efx_jpsla", s => jpslash = s);
        Load(effectName + "_efx_wsla1", s => wslash1 = s);
        Load(effectName + "_efx_wsla2", s => wslash2 = s);
        Slash_List = isMale ? SlashDataInfo.Male : SlashDataInfo.Female;
        PositionRate = 1;
        Transform.SetParent(attachPoint, keepWorld: false);
        is_male = isMale;
    }

    private void Load(string asset, params Action<Slash>[] keep) => AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(Folder + asset, asset, template =>
    {
        if (template is null || !Exists(this)) return;
        foreach (Action<Slash> k in keep)
        {
            SceneObject made = template.Copy(Transform);
            made.Transform.LocalScale *= ModelScale;
            // They wait for their swing.
            foreach (ParticleSystem s in made.GetAllBelow<ParticleSystem>(includeOff: true))
            {
                s.PlayOnShow = false;
                s.Stop(how: ParticleStop.EmittingAndClear);
            }
            if (made.Get<ParticleSystem>() is not null) k(new(made));
        }
    });

    public void SetPositionRate(float rate) => PositionRate = rate;

    /// <summary>Ends the light that shows, and shows that of a swing.</summary>
    public void ActivateMeleeEffect(bool activate, SlashType type, Quaternion rotation, bool isLeft)
    {
        if (!IsLoaded) return;
        StopAll();
        if (!activate) return;
        Transform.LocalRotation = rotation;
        switch (type)
        {
            case >= SlashType.StandSlash1 and <= SlashType.StandSlash5:
                Stand(slash!.Particles.IsPlaying ? slash2! : slash, (int)type, isLeft);
                break;
            case SlashType.CrouchSlash1:
                Stand(slash!, CrouchRecord, isLeft);
                break;
            case SlashType.WalkSlash1 or SlashType.WalkSlash2:
                Walk(type == SlashType.WalkSlash1 ? wslash1! : wslash2!, isLeft);
                break;
            case SlashType.DashSlash1 or SlashType.JumpSlash1:
                jpslash!.Transform.LocalPosition = jpslash.Rest * PositionRate;
                if (jpslash.Collider is not null) jpslash.Collider.IsOn = true;
                jpslash.Particles.Play();
                break;
        }
    }

    public void DeActivateMeleeEffect()
    {
        if (!IsLoaded) return;
        StopAll();
        wslash1!.Transform.SceneObject.IsOn = wslash2!.Transform.SceneObject.IsOn = false;
    }

    private void StopAll()
    {
        foreach (Slash? s in (ReadOnlySpan<Slash?>)[wslash1, wslash2, jpslash, slash, slash2]) s!.Stop();
    }

    private void Stand(Slash s, int record, bool left)
    {
        SlashDataInfo info = Slash_List[record];
        Vector3 at = info.Position;
        // Turned to the left, the other shoulder leads. The light itself is flat and looks the same from both sides.
        if (left)
            switch (record)
            {
                case 1: at.Y = 0.83f; break;
                case 2 when is_male: at.Y = 0.77f; break;
                case 3 when is_male: at.Y = 0.8f; break;
                case 4 when !is_male: at.Z = 1; break;
            }
        s.Transform.LocalPosition = at * PositionRate;
        s.Transform.LocalEuler = info.Rotation;
        s.Transform.LocalScale = new(info.Scale * ModelScale);
        (s.Particles.StartDelay, s.Particles.Speed) = (info.Delay, info.Speed);
        VarnoLayerManager layers = VarnoLayerManager.Instance;
        s.Transform.SceneObject.Layer = is_male && record is >= 1 and <= 3 ? layers.RenderPlayer : layers.FxLayer;
        s.Particles.Play();
    }

    private void Walk(Slash s, bool left)
    {
        s.Transform.SceneObject.Layer = VarnoLayerManager.Instance.RenderPlayer;
        s.Transform.LocalPosition = new Vector3(0.3f, left ? 0.96f : 0.89f, 0) * PositionRate;
        if (s.Second is { } second) second.LocalPosition = left ? new(-0.0264f, 0.1397f, -0.05f) : new(-0.0264f, -0.1397f, 0.05f);
        s.Transform.SceneObject.IsOn = true;
        s.Particles.Play();
    }
}

/// <summary>What moves together with the light of a swing on the run.</summary>
public sealed class SlashEffect : Component
{
    [TemplateField] public Transform[] EffectList = [];
}
