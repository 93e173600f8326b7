using static Varno.Content.Bosses.Ysa.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Ysa with sea salt: she aims, shoots while she comes down from a leap, and salts the ceiling before it snows. Wherever her salt meets a wall, a thorn grows.</summary>
public sealed class YsaSeaSalt : Ysa
{
    public const MainStatus Ceiling = (MainStatus)13;
    private const MainStatus Aim = (MainStatus)11, Fall = (MainStatus)12;
    private const int Crystal = 5, Level = 6, Thorn = 7, JumpShots = 3, CeilingShots = 5, Rise = 19;
    private const float Away = 1.6f;

    private int _step, _aims, _falls;
    private bool _crosses, _hasGuests;

    protected override void OnSpawned()
    {
        (_step, _aims, _falls, _crosses, _hasGuests) = (0, 0, 0, false, false);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        base.Statuses();
        Omits(Jump, Shoot);
        Move(Aim, "skill_03").At(0.4f, () => Spit(Crystal, Toward(NowPos + Mouth)));
        Move(Ceiling, "skill_03").Times(CeilingShots, 1, SaltCeiling, 0.4f).Until(() => Played > CeilingShots).Then(Blizzard);
        Move(Fall, "jump", "landing").Enter(LeapUp).Until(() => Motion.Velocity.y <= 0).Then(3);
        Lands(Fall, On(Fall, 3, "fall_loop").Enter(() => { if (_crosses) UpdateDirection(-Side); StopX(); _crosses = !_crosses; }).Times(JumpShots, 0.4f, () => Spit(Level, Ahead), 0.1f));
    }

    /// <summary>Salt from the sea is wet: she slides as fast as she has begun, up to the first wall.</summary>
    protected override int Slows => HasBounced ? 1000 : 0;

    private Vector3 Mouth => Spout with { X = Side * Spout.X };

    /// <summary>Guests now and then, whom she blows against the wall at once; the two shots in pairs until one of them has come twice, then the ceiling or a slide.</summary>
    protected override Enum NextMove()
    {
        if (_step == 0)
        {
            _step = 1;
            _hasGuests = VarnoBattleUtility.Random(0, 4) == 0;
            if (_hasGuests) return Guests;
        }
        if (_hasGuests)
        {
            _hasGuests = false;
            return Ceiling;
        }
        if ((_aims + _falls) % 2 == 1 || _aims < 2 && _falls < 2)
        {
            bool falls = VarnoBattleUtility.Random(0, 2) == 0;
            _ = falls ? _falls++ : _aims++;
            return falls ? Fall : Aim;
        }
        (_step, _aims, _falls) = (0, 0, 0);
        return VarnoBattleUtility.Random(0, 2) == 0 ? Ceiling : Slide;
    }

    /// <summary>Straight up, or to the far wall, where she turns round.</summary>
    private void LeapUp()
    {
        float far = Side > 0 ? Room.Max.X - Away : Room.Min.X + Away;
        Leap(_crosses ? (int)((far - NowPos.X) * 2000) : 0);
        Motion.Velocity.y = Rise * 1000;
    }

    /// <summary>From the left to the right, and she looks there.</summary>
    private void SaltCeiling()
    {
        int shot = (int)Played + 1;
        var place = new Vector3(Room.Min.X + Room.Width * shot / (CeilingShots + 1), Room.Max.Y, 0);
        UpdateDirection(place.X > NowPos.X ? 1 : -1);
        Spit(Crystal, place - NowPos - Mouth);
    }

    private void Spit(int slot, Vector3 way)
    {
        Sound("ysa_spit");
        if (Fire(slot, NowPos + Mouth, way) is { } salt)
            salt.BackCallback = ended => { if (InGame && Hp > 0 && ended is BasicBullet { isHitBlock: true } grain) SummonForAll(Thorn, grain.Transform.Position); };
    }
}
