namespace Varno.Content.Heroes;

/// <summary>Sweeps once, and then right through the room. The odd drawer brings whatever lies on top.</summary>
public class Pumika : HeroController
{
    private const float Sweeps = 0.3f, SlideTime = 0.5f, Faster = 1.1f, SlidesOut = 0.5f, Opens = 0.2f, Rests = 0.5f, Behind = 5, Above = 10;
    /// <summary>What may lie in the drawer, as steps of the skill.</summary>
    private const int Soup = 1, Warmth = 2, Bang = 3;

    protected override void Skills()
    {
        Brings("Broom", Occasion.Wins);
        Brings("Broom", Occasion.Arrives, to: 0.6f);
        Transform brush = ShootPoint(0, 0.5f, 0.6f), hand = ShootPoint(1, 0.4f, 1);
        Skill(0).Aims().Pays(Cost.ByHand).Plays("cuts").Holds("Broom").Speaks().At(Sweeps, () => ShootStep(brush)).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(0, step: 1).Aims().KeepsFacing().KeepsFalling().Plays("strike").Holds("Broom").Hits().Trails("rush_pumika").Starts(() =>
        {
            PlayVoiceSE(Voice.SKILL3);
            OpenNextStep();
            Hero.SetSpeed(0, 0);
            Slide(Faster);
        }).Ends(SlideTime)
            .Next("slows").Each(() => Slide(Faster * MathF.Max(0, SlidesOut - Hero.CurrentFrame))).KeysEndItAfter(0, BreakBy.AnyKey).Finally(() => Slide(0));
        Skill(1).KeepsFacing().Pays(Cost.ByHand).Plays("breathes").Speaks().At(Opens, Draw).KeysEndItAfter(Rests, BreakBy.AnyKey);
        foreach (int help in (int[])[Soup, Warmth])
            Skill(1, help).KeepsFacing().Pays(Cost.ByHand).Plays("breathes").Speaks().At(Opens, () =>
            {
                HelpFriends();
                Give();
            }).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(1, Bang, onRelease: true).Aims().Pays(Cost.ByHand).Speaks().At(Opens, () =>
        {
            Shoot(hand);
            Give();
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }

    /// <param name="times">Of the speed of a dash.</param>
    private void Slide(float times) => Hero.SetHorizontalSpeed((int)(times * (int)Hero.direction * Motion.DashSpeed));

    /// <summary>What lies on top stays with her, and on the button, until she gives it to somebody.</summary>
    private void Draw()
    {
        SummonLink(Here + new Vector3(-Behind * (int)Hero.direction, Above, 0));
        TellFreeUse();
        if (Hero.IsLocalPlayer) Running.ComboCheckDatas[AnyOf(Running.FastBulletDatas[1..])].AddComboBuff(Hero.selfBuffManager);
    }

    /// <summary>Whoever takes her out of a skill also takes what she has drawn; only what she climbs into doesn't.</summary>
    public override void ClearSkill()
    {
        bool loses = Hero.CurrentActiveSkill >= 0 && !Hero.UsingVehicle;
        base.ClearSkill();
        if (loses && Hero.PlayerSkills[1] is { Reload_index: > 0 and var drawn } drawer) Hero.Passives.RemoveComboSkillBuff(drawer.FastBulletDatas[drawn].n_ID);
    }

    private void Give()
    {
        int thing = Row.n_ID;
        Pay();
        Hero.Passives.RemoveComboSkillBuff(thing);
    }
}
