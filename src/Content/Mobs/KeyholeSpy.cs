using static Varno.Content.Mobs.KeyholeSpy.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>One long straight look from a wall: it grows up to the next wall, or as far through all of them as its stage says, stays, and shuts. Some can't be put out.</summary>
public class KeyholeSpy : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Skill0 }

    private const int Stare = 1;
    private const float Grows = 8, ShootTime = 2, IdleWaitTime = 1, Farthest = 20, Blink = 0.5f;
    /// <summary>Its light hums so often, and so many seconds apart.</summary>
    private const int Hums = 4;
    private const float Hum = ShootTime / Hums;

    [Part("ShootPoint")] private readonly Transform _hole = null!;
    [Part("Beam")] private readonly LightBeam _beam = null!;

    private float _length, _through;

    public KeyholeSpy() => AimPoint = new(0, 0.5f, 0);

    private bool IsEverlasting => AiState == AI_STATE.mob_001;

    /// <summary>So far it looks through walls.</summary>
    public override void SetFloatParameter(float value) => _through = value;

    protected override void OnSpawned()
    {
        (Motion.IsFixed, AllowAutoAim) = (true, false);
        if (IsEverlasting) TakePart(false);
        base.OnSpawned();
    }

    protected override void OnGone()
    {
        base.OnGone();
        _beam.Off();
        _through = 0;
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(_beam.Off).For(IdleWaitTime).Then(1);
        On(Idle, 1).Each(() => { if (Seek()) Decide(Skill0); });
        On(Skill0, "skill_01_start").Sounds("keyhole_open").Enter(Open).Then(1);
        On(Skill0, 1, "skill_01_loop").Enter(LightUp).Each(Grow).Until(() => _beam.Length >= _length).Then(2);
        On(Skill0, 2, "skill_01_loop").Repeats(Hums, Hum, _ => PlaySE("HitSE", "ht_guard03")).Then(3);
        On(Skill0, 3, "skill_01_end").Enter(_beam.Off).For(Blink).Then(Idle);
    }

    private void Open()
    {
        Hit2D wall = Physics2D.Ray(new(_hole.Position.X, _hole.Position.Y), new(Side, 0), Farthest, Layers.Mask("Block"), Transform);
        _length = _through > 0 ? _through : wall.Found ? wall.Distance : Farthest;
        Warn(_hole.Position, _hole.Position + _length * Ahead, 0.5f);
    }

    /// <summary>It begins at the hole, whatever the last one has reached.</summary>
    private void LightUp()
    {
        Arm(_beam.Box, Stare);
        _beam.Shine(Ahead, 0);
    }

    private void Grow() => _beam.Shine(Ahead, MathF.Min(_beam.Length + Grows * GameLogicUpdateManager.m_fFrameLen, _length));
}
