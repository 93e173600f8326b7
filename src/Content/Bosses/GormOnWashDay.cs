using static Varno.Content.Bosses.Gorm.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Gorm on wash day. Twice he throws a bar and leaps after it, bathes at the far end, and dives. While he is under, his foot bath comes up at the other end, and from then on both do
/// everything together: throw bars that grow when they meet, dive, and slide soap. When it is broken he begins again. Below half of his health both throw twice as much.
/// </summary>
public sealed class GormOnWashDay : Gorm
{
    private const int Helper = 4, Ball = 5, Lather = 6, Flakes = 8;
    private const float Every = 0.6f;
    private static readonly MainStatus[] Alone = [Skill_04, Jump, Skill_04, Jump, Skill_02, Skill_01, Skill_03], Together = [Skill_04, Skill_03, Skill_01];

    private GormFootBath? _bath;
    private int _step;
    private bool _isJoined, _dives;

    private bool HasBath => _bath is { InGame: true, Hp: > 0 };
    private int Throws => Hp <= MaxHp / 2 ? 2 : 1;

    /// <summary>He begins nothing before his foot bath has finished, too. Alone he waits half as long, and not at all between a bar and the leap after it, or a bath and his soap.</summary>
    protected override int Pause
    {
        get
        {
            int usual = EnemyData!.n_AI_TIMER;
            if (HasBath) return _bath!.Rests ? usual : int.MaxValue;
            return !_isJoined && Alone[_step % Alone.Length] is Jump or Skill_01 ? 0 : usual / 2;
        }
    }

    protected override float Under => 0;

    protected override void OnSpawned()
    {
        (_bath, _isJoined, _step) = (null, false, 0);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        base.Statuses();
        // His order comes first.
        Reaches([Skill_04]);
        Move(Skill_01, "skill_03", warns: () => Sound("gorm_squeeze")).Repeats(() => (Throws, Every), _ => Throw(Soap, Ahead));
        Move(Skill_04, "skill_01", warns: () => Sound("gorm_squeeze")).Repeats(() => (Throws, Every), _ => Throw(Bar, Ahead));
    }

    protected override Enum NextMove()
    {
        if (HasBath != _isJoined) (_isJoined, _step) = (HasBath, 0);
        MainStatus[] round = _isJoined ? Together : Alone;
        return round[_step++ % round.Length];
    }

    protected override void Begin(int status)
    {
        base.Begin(status);
        _dives = Is(Skill_03);
        if (!Is(Skill_01) && !Is(Skill_04) && !_dives) return;
        if (!_dives) FaceMiddle();
        if (HasBath) _bath!.DoAsHe((MainStatus)status, Throws);
    }

    /// <summary>He waits above everybody until his foot bath has come up, and below until both come up, each at its end.</summary>
    protected override bool GoesDown => !HasBath || _bath!.Threatens || _bath.Rests;
    /// <inheritdoc cref="GoesDown"/>
    protected override bool ComesUp => !HasBath || _bath!.Rests || _bath.Returns;

    /// <summary>At the end of the room where nobody is. After a dive with his foot bath they change ends.</summary>
    protected override float NextPlace => HasBath && _bath!.Transform.Position.X is var other ? 2 * Room.Center.X - other : Room.FarEnd(Quarry.X);

    protected override void Dissolves()
    {
        if (!_dives) return;
        if (HasBath)
        {
            Shake(0.5f);
            return;
        }
        // It has the end where somebody is, and he the other one.
        float end = Room.NearEnd(Quarry.X);
        Summon(Helper, new(Inside(end, GormFootBath.Edge), Room.Min.Y, 0), end < Room.Center.X ? 1 : -1);
    }

    protected override void Welcome(EnemyControllerBase mob) => _bath = mob as GormFootBath;

    protected override BulletBase? Throw(int slot, Vector3 way)
    {
        BulletBase? soap = base.Throw(slot, way);
        if (soap is GormWashDayBar bar) bar.BackCallback = _ => { if (bar.Met is { } other) Swell((bar.Transform.Position + other) / 2); };
        return soap;
    }

    /// <summary>Two bars have met. What they have become bursts to all sides a moment later.</summary>
    private void Swell(Vector3 place)
    {
        if (!InGame || Hp < 1) return;
        Effect("fxuse_gorm_splash", place);
        Sound("gorm_turn");
        if (Fire(Ball, place, Vector3.UnitY) is not { } ball) return;
        ball.BackCallback = _ =>
        {
            if (!InGame || Hp < 1) return;
            Sound("gorm_rise");
            FireFan(Lather, ball.Transform.Position, Flakes, 0, 360 - 360 / Flakes);
        };
    }
}
