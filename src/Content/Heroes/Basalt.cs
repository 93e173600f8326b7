namespace Varno.Content.Heroes;

/// <summary>A stone fist that flies the harder the longer he holds it back, and a row of lights along the street.</summary>
public class Basalt : HeroController
{
    private const int Every = 300;

    private AreaRow _lights = null!;

    protected override void Setup()
    {
        base.Setup();
        _lights = new(Hero);
    }

    protected override void Skills()
    {
        HeldGun(0, Voice.SKILL2, new("BattleSE", "bt_bl_charge_lp", "bt_bl_charge_stop"));
        Skill(1).OnGround().KeepsLooking().Pays(Cost.ByHand).Starts(BeginRow);
    }

    public override bool Board(RideBaseObj ride)
    {
        _lights.Stop();
        return base.Board(ride);
    }

    /// <summary>One row at a time.</summary>
    protected override bool CheckCanTriggerSkill(int slot) => (slot == 0 || !_lights.GoesOn) && base.CheckCanTriggerSkill(slot);

    private void BeginRow()
    {
        Says(0);
        VarnoBattleUtility.UpdateSkillCD(Running);
        _lights.Begin(Running, Ahead, Every);
    }

    protected override void OnLogicUpdate()
    {
        if (_lights.Tick() && Hero.PlayerSkills[1] is { weaponStatus: { } status } lamps) Hero.Passives.Use(1, status, lamps.Muzzle);
    }
}
