using static Varno.Content.Bosses.Huff.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Huff on a windier day: things fly past in her wind, she whirls herself, and what she drops is aimed. Whenever she has come down from above she climbs out again, and in the end the wind takes her.</summary>
public class HuffDraught : Huff
{
    private const int Things = 4, Aimed = 3;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int Climbs = 5000;
    private const float WhirlTime = 2.5f, Ahead3 = 3, Lingers = 0.9f, Turns = 1;
    /// <summary>One jumps over those at the floor, and stands below the others.</summary>
    private static readonly float[] Heights = [0.6f, 4, 5];

    [Part("Whirl")] private readonly CollideBullet _whirl = null!;
    [Part("Whirling")] private readonly ParticleSystem _whirling = null!;

    private int _height;

    protected override void Statuses()
    {
        base.Statuses();
        Dies(Dead, "fly_loop").Enter(() => { IsFlying = true; Stop(); }).For(Lingers).Then(1);
        On(Dead, 1, "fly_loop").Enter(() => { Motion.Velocity = new(0, Climbs, 0); Sound("huff_flap"); Vanish(); });
    }

    /// <summary>Whoever stands still is met where he turns, just before and above him.</summary>
    protected override Vector3[] Dive(Vector3 prey, int side)
    {
        Vector3 low = prey + new Vector3(-side * Turns, Turns, 0);
        return [low + new Vector3(-side * Steep, Steep, 0), low, low + new Vector3(side * Steep, Steep, 0)];
    }

    protected override Phase Blows() => base.Blows().Spends(Things, Throw);

    protected override void Whirls() => Move(SkillTornadoBuster, "skill_04").With(_whirling).Strikes(Whirl, _whirl).Hums("huff_spin_lp").Until(() => Seconds > WhirlTime);

    protected override void Sheds() => Hovers().Times(Aimed, 1, () => Shed(Toward(Spout)), 0.5f).Until(() => Played > Aimed);

    /// <summary>Never twice at the same height.</summary>
    private void Throw()
    {
        _height = (_height + Dice.Range(1, Heights.Length)) % Heights.Length;
        Sound("huff_throw");
        Fire(Things, NowPos + new Vector3(Side * Ahead3, Heights[_height], 0), Ahead);
    }
}
