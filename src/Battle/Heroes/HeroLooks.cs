namespace Varno.Battle;

/// <summary>Dust, sparks and light around a hero's moves.</summary>
public sealed class HeroLooks(VarnoCharacter hero)
{
    /// <summary>Effects that face right and left.</summary>
    public static readonly Quaternion NormalQuaternion = Quaternion.Identity, ReversedQuaternion = Rotations.Euler(0, 180, 0);

    /// <summary>Names of effects; a hero may have others.</summary>
    public string WallKickSparkFx = "OBJ_WALLKICK_SPARK", LandFx = "OBJ_LAND", JumpUpFx = "OBJ_JUMP_UP",
        JumpLeftFx = "OBJ_JUMP_LEFT", JumpRightFx = "OBJ_JUMP_RIGHT", DashSmokeFx = "OBJ_DASH_SMOKE";

    /// <summary>The beam in which he comes, what is seen when he takes shape in it, when he stands, if he has anything for that, and the beam in which he leaves.</summary>
    public string TeleportInFx = "FX_TELEPORT_IN", ShapeFx = "FX_TELEPORT_IN2", ArrivalFx = "", TeleportOutFx = "FX_TELEPORT_OUT";

    /// <summary>The fire at his heels while he dashes.</summary>
    internal string DashFx = "OBJ_DASH_SPARK";

    /// <summary>Lines behind a dash, dust off a wall, the wind on which he hovers, and the fire at his heels.</summary>
    public ParticleSystem? SpeedLineParticleSystem, DustParticleSystem, HoverParticleSystem, DashParticleSystem;

    /// <summary>A dash of the old kind slides on the ground, without lines and fire.</summary>
    public bool IsClassic;

    /// <summary>Lines that are called after him count in place of the common ones: beam_in_marl, shape_marl, arrival_marl, beam_out_marl and dash_marl.</summary>
    internal void TakeOwn(string name)
    {
        (TeleportInFx, ShapeFx, ArrivalFx, TeleportOutFx) = (Own("beam_in_", TeleportInFx), Own("shape_", ShapeFx), Own("arrival_", ArrivalFx), Own("beam_out_", TeleportOutFx));
        DashFx = Own("dash_", DashFx);

        string Own(string moment, string common)
        {
            if (!EffectLibrary.Names.Contains(moment + name)) return common;
            FxManager.Instance.PreloadFx(moment + name);
            return moment + name;
        }
    }

    internal static Quaternion Facing(VarnoCharacter hero) => hero.direction == CharacterDirection.LEFT ? ReversedQuaternion : NormalQuaternion;

    /// <summary>Along a way. To the left it is mirrored, so that nothing stands on its head.</summary>
    internal static Quaternion Along(Vector3 way)
    {
        float angle = SteadyMath.Atan2(way.Y, way.X) * 180 / MathF.PI;
        bool left = MathF.Abs(angle) > 90;
        if (left) angle = MathF.CopySign(180 - MathF.Abs(angle), angle);
        return Rotations.Euler(0, left ? 180 : 0, angle);
    }

    /// <summary>An effect where he stands, unless he is hidden.</summary>
    public void Play(string effect, bool turned = false)
    {
        if (!hero.IsHidden) PlayAt(effect, hero.Transform.Position, turned);
    }

    internal void PlayAt(string effect, Vector3 at, bool turned) => FxManager.Instance.Play(effect, at, turned ? ReversedQuaternion : NormalQuaternion);

    /// <summary>What belongs to a status begins and ends with it.</summary>
    internal void Follow(MainStatus main, SubStatus sub)
    {
        bool dashes = main is MainStatus.DASH or MainStatus.AIRDASH;
        if (dashes && !(IsClassic && main == MainStatus.DASH)) SpeedLineParticleSystem?.Play();
        else if (!dashes) SpeedLineParticleSystem?.Stop();
        if (main == MainStatus.WALLGRAB && sub >= SubStatus.WALLGRAB_END && hero.Motion.WallSlideGravity != 0) DustParticleSystem?.Play();
        else DustParticleSystem?.Stop();
        if (main == MainStatus.JUMP && sub == SubStatus.JUMP_HOVERING) HoverParticleSystem?.Play();
        else HoverParticleSystem?.Stop();
        if (!dashes || sub is SubStatus.DASH_SLASH1 or SubStatus.DASH_SLASH2) DashParticleSystem?.Stop();
    }

    /// <summary>The fire comes once a dash has begun.</summary>
    internal void Ignite()
    {
        if (!IsClassic) DashParticleSystem?.Play();
    }
}
