namespace Varno.Battle;

/// <summary>Gathers values into one number, the same on every device.</summary>
internal struct FightHash()
{
    public ulong Value { get; private set; } = 14695981039346656037;

    public void Add(long value) => Value = unchecked((Value ^ (ulong)value) * 1099511628211);

    public void Add(Vector3 place)
    {
        Add(BitConverter.SingleToInt32Bits(place.X));
        Add(BitConverter.SingleToInt32Bits(place.Y));
    }

    public void Add(StageObjBase fighter, Controller2D? body)
    {
        Add(Fight.SeedOf(fighter.sNetSerialID));
        Add(fighter.Hp);
        Add(fighter.DmgHp);
        Add((int)fighter.direction);
        if (body is not null) Add((long)body.LogicPosition.x << 32 ^ (uint)body.LogicPosition.y);
        foreach (PerBuff buff in fighter.selfBuffManager.listBuffs) Add((long)buff.nBuffID << 32 ^ (uint)buff.nStack);
    }
}
