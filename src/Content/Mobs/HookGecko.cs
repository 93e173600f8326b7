using static Varno.Content.Mobs.HookGecko.Sniper;

namespace Varno.Content.Mobs;

/// <summary>Shoots from where it hangs. When its target passes close below, it lets go, and from then on it runs after him.</summary>
public class HookGecko : Crawler
{
    /// <summary>What it does as long as it hangs, beside the statuses of all who crawl.</summary>
    internal enum Sniper { Watch = 10, Shoot }

    private const int Gun = 1;
    private const float ShootTime = 2;

    [Part("ShootPoint")] private readonly Transform _muzzle = null!;

    private float? _told;

    /// <summary>So near its target must come, unless its stage says otherwise.</summary>
    protected virtual float LetsGo => _told ?? 5;

    protected override int? SeesBy => Gun;

    public override void SetFloatParameter(float value) => _told = value;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Go(Watch);
    }

    protected override void OnGone()
    {
        base.OnGone();
        _told = null;
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(Watch, "idle_loop").Enter(Rest).Each(() => { if (!TakesForm && Seek()) Go(Shoot); });
        On(Shoot, "skill_01").Sounds("gecko_spit").Enter(Snipe).Each(LookDown).For(ShootTime).Then(() => Go(Target is { } prey && Exists(prey) ? Shoot : Watch));
    }

    private void Snipe()
    {
        Rest();
        UpdateDirection();
        if (Target is { } prey && Exists(prey)) Fire(Gun, _muzzle, Middle(prey) - _muzzle.Position);
    }

    private void LookDown()
    {
        if (!Motion.IsOverPit && Target is { } prey && Exists(prey) && prey.Transform.Position.Y < NowPos.Y && Vector3.Distance(Middle(prey), _muzzle.Position) <= LetsGo) Go(MainStatus.Fall);
    }
}
