using static Varno.Content.Bosses.Gorm.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>BS113. Gorm on wash day: once he has bathed, his foot bath stands at the other end of the room and throws whatever he throws. When it is broken he bathes again. Below half of his health both throw twice as much.</summary>
public sealed class GormOnWashDay : Gorm
{
    private const int Helper = 4;
    private const float Edge = 2.5f;

    private GormFootBath? _helper;

    private bool HasHelper => _helper is { InGame: true, Hp: > 0 };
    private bool IsInHurry => Hp <= MaxHp / 2;

    protected override void OnSpawned()
    {
        _helper = null;
        base.OnSpawned();
    }

    protected override Enum NextMove()
    {
        if (!HasHelper) return VarnoBattleUtility.Random(0, 2) == 0 ? Skill_04 : Skill_02;
        return base.NextMove();
    }

    protected override void Begin(int status)
    {
        base.Begin(status);
        if (status == (int)Skill_02 && !HasHelper) _helper = Summon(Helper, new(NowPos.X < Room.Center.X ? Room.Max.X - Edge : Room.Min.X + Edge, Room.Min.Y, 0), NowPos.X < Room.Center.X ? -1 : 1) as GormFootBath;
    }

    protected override void Throw(int slot, Vector3 way)
    {
        base.Throw(slot, way);
        if (IsInHurry) Fire(slot, NowPos + 2.2f * Vector3.UnitY, way);
        if (HasHelper) _helper!.DoAsHe(slot == Bar, IsInHurry);
    }
}
