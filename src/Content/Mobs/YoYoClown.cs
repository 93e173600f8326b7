namespace Varno.Content.Mobs;

/// <summary>Two discs on a string: one runs to and fro, the other goes up and down above it. Nothing stops them.</summary>
public class YoYoClown : PhasedEnemy
{
    private enum MainStatus { Spin }

    private const int MoveSpeed = 3000;
    private const float HumSeconds = 0.7f, Height = 4, BobSpeed = 3, Fastest = 8, Rest = 0.9f;

    [Part("CollideBullet")] private readonly CollideBullet _lower = null!;
    [Part("UpperBullet")] private readonly CollideBullet _upper = null!;
    [Part("Upper")] private readonly Transform _disc = null!;
    [Part("String")] private readonly Transform _string = null!;

    private readonly Bobbing _bob = new(BobSpeed);
    /// <summary>Where the upper disc was drawn last: its motions put it back in every frame.</summary>
    private float _seen;

    protected override void OnSpawned()
    {
        (IsInvincible, AllowAutoAim) = (true, false);
        Arm(_lower, 0);
        Arm(_upper, 0);
        _bob.Between(Rest, Height);
        _seen = Rest;
        Advance(MoveSpeed);
        SoundSource.AddLoopSE("EnemySE", "yoyo_string", HumSeconds);
        Go(MainStatus.Spin);
    }

    protected override void Statuses() => On(MainStatus.Spin, "run_loop").Each(Spin);

    private void Spin()
    {
        if (AtWall || LedgeAhead())
        {
            UpdateDirection(-Side);
            PlaySE("EnemySE", "em053_turn", ForceTrigger: VarnoBattleUtility.IsInsideScreen(NowPos));
        }
        Advance(MoveSpeed);
        if (_bob.Begins) _bob.TurnAt(Ceiling());
        _upper.Transform.LocalPosition = new(0, _bob.Next(), 0);
    }

    /// <summary>What is seen follows smoothly.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        float most = Fastest * GameTime.Delta;
        _seen += Math.Clamp(_upper.Transform.LocalPosition.Y - _seen, -most, most);
        (_disc.LocalPosition, _string.LocalScale) = (new(0, _seen, 0), new(1, _seen, 1));
    }

    /// <summary>It rises no higher than there is room.</summary>
    private float Ceiling() =>
        VarnoBattleUtility.RaycastIgnoreSelf(new(NowPos.X, NowPos.Y + Rest), Vector2.UnitY, Height, Controller.collisionMask, Transform) is { Found: true } hit ? MathF.Max(Rest, hit.Distance) : Height;

    /// <summary>Shots end there, and do nothing; only the stage takes it away.</summary>
    public override int Hurt(HurtPassParam hit) => Hp > 0 ? Hp : base.Hurt(hit);
}
