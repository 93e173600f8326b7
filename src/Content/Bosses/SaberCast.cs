namespace Varno.Content.Bosses;

/// <summary>A clay copy with a gun in one hand and a saber in the other, which sometimes also holds somebody.</summary>
public abstract class SaberCast : ClayCast
{
    private const int Waves = 8, GrabSpeed = 24_000;
    private const float Reach = 2.2f, LineTime = 0.7f, Crash = 2;

    [Part("Saber")] private readonly CollideBullet _saber = null!;
    [Part("Around")] private readonly CollideBullet _around = null!;
    [Part("L Fist")] private readonly CatchPlayerTool _hand = null!;

    private Vector3 _prey;

    protected CollideBullet Saber => _saber;
    protected CollideBullet Around => _around;

    /// <summary>Up, all around with the blade, then with eight waves, and down.</summary>
    protected void SpinsAbove<S>(S status, int spin, int wave) where S : struct, Enum =>
        Hangs(status, "skill_04_loop", () => Leap(7200, 14_400)).Strikes(spin, _around).Enter(Cut).At(0.2f, () => FireFan(wave, NowPos + Heart, Waves, 22.5f, 337.5f));

    /// <summary>Two strokes, and one from above. Its touch would leave that one nobody to hurt.</summary>
    protected void Strokes<S>(S status, int phase, int stroke, int last, Action then) where S : struct, Enum
    {
        On(status, phase, "cut_loop").Strikes(stroke, _saber).Enter(() => { StopX(); Harmless(); Cut(); }).Then(phase + 1);
        On(status, phase + 1, "skill_04_loop").Strikes(stroke, _saber).Enter(Cut).Then(phase + 2);
        On(status, phase + 2, "skill_02_start").Enter(() => LoadBlade()).For(Breath).Then(phase + 3);
        On(status, phase + 3, "skill_02_loop").Strikes(last, _saber).Enter(() => { Cut(); Shake(Crash); }).Then(then);
    }

    /// <summary>Whom the saber meets is in its hand from then on.</summary>
    protected void TakeAlong()
    {
        _hand.CatchTarget(Met(_saber));
        Carries(_hand);
    }

    /// <summary>Up with the saber ahead, and down again. Whoever is held stays up there.</summary>
    protected void Flies<S>(S status, int phase, int slot, int ahead, int rise) where S : struct, Enum
    {
        On(status, phase, "jump_loop").Strikes(slot, _saber).Trails("clay").Enter(() => { Leap(ahead, rise); Cut(); }).Until(() => Motion.Velocity.y <= 0).Then(phase + 1);
        On(status, phase + 1, "fall_loop").Enter(_hand.ReleaseTarget).Until(() => Grounded).Then(() => { Go(status, 2); Land(); });
        On(status, 2, "landing").Enter(Recover).Then(default(S));
    }

    /// <summary>A leap along a line, to where somebody stood. Who is caught is taken along through all strokes, and left high up.</summary>
    protected void Grabs<S>(S status, int stroke, int last, int rising) where S : struct, Enum
    {
        On(status, "jump_start").Enter(() => { UpdateDirection(); _prey = Quarry; Warn(NowPos + Heart, _prey + Heart, LineTime); }).Then(1);
        On(status, 1, "jump_loop").Trails("clay").Enter(() => { IsFlying = true; MoveTo(_prey with { X = Inside(_prey.X) }, GrabSpeed); Sound("cast_hop"); }).Each(() => Catches(_hand, Reach))
            .Until(() => Arrived() || _hand.IsCatching).Then(() => { Stop(); IsFlying = false; Go(status, _hand.IsCatching ? 3 : 2); });
        Strokes(status, 3, stroke, last, () => Go(status, 7));
        Flies(status, 7, rising, 3200, 14_000);
    }
}
