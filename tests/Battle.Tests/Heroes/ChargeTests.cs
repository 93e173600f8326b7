namespace Varno.Battle.Tests;

public class ChargeTests : HeroFixture
{
    private static string Shown(Hero hero) => string.Join(", ", hero.SceneObject.GetAllBelow<ParticleSystem>(includeOff: true).Where(p => p.IsPlaying && p.Look.StartsWith("Charge", StringComparison.Ordinal)).Select(p => p.Look));

    [Fact]
    public void Each_level_has_its_look_and_all_of_it_ends_with_the_charge()
    {
        Row(Skill, r => r.n_CHARGE_MAX_LEVEL = 3);
        for (int i = 1; i < 4; i++) Row(Skill + i, r => r.n_CHARGE = 500 * i);
        Hero hero = Arrive(before: h =>
        {
            h.PlayerSkills = [new(), new()];
            h.PlayerWeapons = [new() { WeaponData = new() { n_ID = 3, n_TYPE = (int)WeaponType.Buster, n_SKILL = Skill, s_MODEL = "gun" }, weaponStatus = new() }];
            // The third level looks like the second.
            h.Charge.Dress(0, new("sheet", "loop_lp", "loop_stop"), new("ChargeIdle", "ChargeLV1", "ChargeLV2", ""));
        });
        WeaponStruct skill = hero.PlayerSkills[0];
        var seen = new List<string>();
        skill.ChargeTimer.TimerStart();
        foreach (int ticks in (int[])[5, 7, 6, 5, 10])
        {
            Ticks(ticks);
            seen.Add($"{skill.ChargeLevel} {Shown(hero)}");
        }
        Assert.Equal(["0 ChargeIdle", "1 ChargeLV1", "1 ChargeLV1", "2 ChargeLV2, ChargeArm", "3 ChargeLV2, ChargeArm"], seen);

        hero.Charge.StopCharge(1);
        Ticks();
        Assert.Equal("ChargeLV2, ChargeArm", Shown(hero));
        // Another skill empties his hand.
        hero.Meshes.DisableCurrentWeapon();
        Ticks();
        Assert.Equal("ChargeLV2", Shown(hero));
        hero.Meshes.EnableCurrentWeapon();
        Ticks();
        Assert.Equal("ChargeLV2, ChargeArm", Shown(hero));
        // In a talk he keeps still.
        foreach (bool talks in (bool[])[true, false])
        {
            StageSyncManager.Instance.bPauseAllPlayerInput = talks;
            Ticks();
            Assert.Equal(talks ? "" : "ChargeLV2, ChargeArm", Shown(hero));
        }
        hero.Charge.StopCharge(-1);
        Ticks();
        Assert.Equal((0, ""), (skill.ChargeLevel, Shown(hero)));

        skill.ChargeTimer.TimerStart();
        Ticks(12);
        hero.Hp = 0;
        Ticks();
        Assert.Equal((false, ""), (skill.ChargeTimer.IsStarted(), Shown(hero)));
    }
}
