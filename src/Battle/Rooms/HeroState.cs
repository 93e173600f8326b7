namespace Varno.Battle;

/// <summary>A hero as he stands with the host.</summary>
public sealed class HeroState
{
    public string Player = "";
    public int Hero, Weapon, Record, Side, Health, Healed, Lost, Measure, Rises;
    /// <summary>Seconds until he gets up, if he has fallen.</summary>
    public float Waits;
    public Vector3 Place, Stood;
    public bool UsesChip;
    public List<BuffRecord> Buffs = [];
    /// <summary>What is left of his Moonstrikes, and how his player steers.</summary>
    public List<int> Strikes = [];
    public Setting? Steers;
    /// <summary>His companions, and what his skills have laid around him.</summary>
    public string Pets = "";

    internal static HeroState Of(VarnoCharacter hero)
    {
        var pets = new StateText();
        hero.Control?.PassPets(pets);
        return new()
        {
            Player = hero.sPlayerID, Hero = hero.CharacterID, Weapon = hero.WeaponCurrent, Record = hero.GetNowRecordNO(), Side = (int)hero.direction,
            Health = hero.Hp, Healed = hero.HealHp, Lost = hero.DmgHp, Measure = hero.selfBuffManager.nMeasureNow, Rises = hero.Death.Rises, Place = hero.Legs.LogicPosition.vec3, Stood = hero.vLastStandPt,
            UsesChip = hero.tRefPassiveskill?.bUsePassiveskill ?? false, Buffs = [.. hero.selfBuffManager.listBuffs], Pets = pets.ToString(),
            Strikes = [.. hero.PlayerFSkills.Select(slot => (int)slot.MagazineRemain)], Steers = hero.PlayerSetting,
            Waits = BattleInfoUI.Instance?.WaitOf(hero.sPlayerID).Left ?? 0,
        };
    }

    /// <summary>Lets the hero here stand alike.</summary>
    internal void PutOn(VarnoCharacter hero)
    {
        // Whoever has boarded his ride anew stays in its seat.
        if (!hero.UsingVehicle) hero.Controller.SetLogicPosition(new(Place));
        (hero.vLastMovePt, hero.vLastStandPt) = (Place, Stood);
        foreach ((WeaponStruct slot, int left) in hero.PlayerFSkills.Zip(Strikes)) slot.MagazineRemain = Math.Min(slot.MagazineRemain, left);
        if (Steers is { } setting && !hero.IsLocalPlayer) Fight.Now.Room.Learn(Player, setting);
        if (Health >= 1) hero.direction = Side < 0 ? CharacterDirection.LEFT : CharacterDirection.RIGHT;
        if (hero.WeaponCurrent != Weapon) hero.PlayerPressSelectCB();
        if (hero.Hp < 1 && Health >= 1) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CONTINUE_PLATER, Player, false, 0f, 0f);
        else if (hero.Hp >= 1 && Health < 1) hero.PlayerDead(false);
        hero.Death.Rises = Rises;
        // He has waited while he was away.
        if (Health < 1 && BattleInfoUI.Instance?.WaitOf(Player) is { } wait && Waits >= 0 && Waits < wait.Left) wait.Left = Waits;
        if (Health >= 1)
        {
            hero.selfBuffManager.AddMeasure(Measure - hero.selfBuffManager.nMeasureNow);
            hero.selfBuffManager.SyncByNetBuff([.. Buffs.Select(PerBuff.Of)], bIgnoreWaitNetSync: true);
            if (hero.tRefPassiveskill is { } passives && passives.bUsePassiveskill != UsesChip) hero.Passives.SwitchChip();
        }
        // Hits that still wait here for their shots count among these, or hurt him in a life that is over.
        hero.ForgetHits();
        hero.TakeHealth(Math.Clamp(Health, 0, hero.MaxHp), Healed, Lost);
        (hero as VarnoNetCharacter)?.ClearCommandQueue();
        if (Pets.Length > 0) hero.Control?.PassPets(new(Pets));
    }
}
