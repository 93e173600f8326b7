namespace Varno.Battle;

/// <summary>Passive skills that act when their owner uses a weapon or a skill.</summary>
internal sealed class PassivesOnUse(RefPassiveskill passives, PassiveFiring firing)
{
    /// <summary>Rows with these ids act as one of the chain that they link to, chosen anew at every use.</summary>
    private const int FirstOfChance = 14701, LastOfChance = 14800;

    private readonly List<SKILL_TABLE> _chain = [];

    public void Use(int slot, int skill, WeaponStatus weapon, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        int gauge = owner.nMeasureNow;
        List<PassiveskillStatus> all = passives.listUsePassiveskill;
        for (int i = 0; i < all.Count; i++)
        {
            PassiveskillStatus status = all[i];
            if ((status.tCACHE_SKILL_TABLE ?? status.tSKILL_TABLE).n_ID is >= FirstOfChance and <= LastOfChance) Choose(status);
            if (!firing.IsReady(status, weapon.nWeaponCheck, slot, skill) || !Waits(status, slot, skill, owner, gauge)) continue;
            if (!PassiveFiring.CanPay(status, owner, gauge) || !PassiveFiring.Rolls(status)) continue;
            PassiveFiring.Pay(status, owner);
            firing.Fire(status, weapon, owner, shoot);
        }
    }

    private void Choose(PassiveskillStatus status)
    {
        SKILL_TABLE own = status.tCACHE_SKILL_TABLE ?? status.tSKILL_TABLE;
        _chain.Clear();
        for (SKILL_TABLE? row = own; row is not null && !_chain.Contains(row); row = RefPassiveskill.RowOf(row.n_LINK_SKILL)) _chain.Add(row);
        SKILL_TABLE chosen = _chain[VarnoBattleUtility.Random(0, _chain.Count)];
        (status.tSKILL_TABLE, status.tCACHE_SKILL_TABLE) = (chosen, ReferenceEquals(chosen, own) ? null : own);
    }

    private static bool Waits(PassiveskillStatus status, int slot, int skill, PerBuffManager owner, int gauge)
    {
        (int x, int y) = (status.tSKILL_TABLE.n_TRIGGER_X, status.tSKILL_TABLE.n_TRIGGER_Y);
        var hero = owner.SOB as VarnoCharacter;
        return status.Trigger switch
        {
            Trigger.NO_WEAPON_ENERGY_RIGHT_NOW => hero is null || HeroSlots.Of(hero, slot) is { MagazineRemain: <= 0 },
            Trigger.WEAPON_ENERGY_RIGHT_NOW => hero is null || HeroSlots.IsLeft(HeroSlots.Of(hero, slot), x, y),
            Trigger.MEASUREVALUE_RIGHT_NOW => gauge >= x && gauge <= y,
            Trigger.TRIGGER_WEAPON_ATTACK_RIGHT_NOW =>
                hero is not null && skill == 0 && (HeroSlots.TypeOf(hero, hero.WeaponCurrent) & x) != 0 && !(y == 1 && hero.Controller.Collisions.below),
            _ => true,
        };
    }
}
