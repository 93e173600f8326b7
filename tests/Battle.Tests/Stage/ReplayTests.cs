using System.Diagnostics;
using System.Globalization;
using static Varno.Game.Controls.ButtonId;

namespace Varno.Battle.Tests;

/// <summary>The same seed, frames and keys give the same fight, wherever it runs.</summary>
public class ReplayTests : BattleFixture
{
    /// <summary>Names the file into which the fight writes how it went.</summary>
    private const string Report = "VARNO_REPLAY";
    private const int Length = 3000;

    /// <summary>The game's own foes and weapons.</summary>
    protected override void MakeRows()
    {
        System.Reflection.Assembly.Load("Varno.Content.Mobs");     // templates name its classes
        VarnoDataManager.Reader = VarnoConst.Reader = BuiltAssets.Tables();
        VarnoConst.ConstInit();
        CHARACTER_TABLE hero = Data.CHARACTER_TABLE_DICT[1];
        Data.Reset();
        Data.Initialize();
        Data.CHARACTER_TABLE_DICT[1] = hero;
        Row(Skill);
    }

    protected override void Equip(Hero hero)
    {
        (hero.Hp, hero.MaxHp) = (1_000_000, 1_000_000);
        hero.PlayerWeapons = [new() { WeaponData = Data.WEAPON_TABLE_DICT[1], weaponStatus = new() { nATK = 60, nHIT = 100 } }, new()];
        StageResManager.LoadWeaponAB(1);
        var gun = new SceneObject("NormalWeapon0_0");
        gun.Transform.SetParent(hero.Transform, false);
        var muzzle = new SceneObject("ShootPoint");
        muzzle.Transform.SetParent(gun.Transform, false);
        muzzle.Transform.LocalPosition = new(0.6f, 1, 0);
    }

    [Fact]
    public void A_long_fight_has_a_hash_that_follows_from_its_keys()
    {
        Hero hero = Play("""
            ................................
            ................................
            ................................
            ................................
            ................................
            ......===..............===......
            ............m......m............
            ..............====..............
            ..@.j.........w............c...E
            ################################
            ################################
            """, "j foe jar_hopper again 4\nm foe lamp_moth again 3\nw foe wheel_gunner again 4\nc foe lid_crab again 6\nE end", room: "street onward");
        Fight.Now.Events.OfType<MapObjEvent>().Single(e => e.Data.mapEvent == (int)MapEventEnum.STAGEEND).bCheckAble = false;
        // Looks may differ; what decides the fight may not.
        if (Environment.GetEnvironmentVariable(Report) is not null) LooseRandom.Seed(Environment.ProcessId);
        var hashes = new HashSet<ulong>();
        int most = 0;
        for (int tick = 0; tick < Length; tick++)
        {
            Press(hero, RIGHT, tick % 240 < 100);
            Press(hero, LEFT, tick % 240 is >= 110 and < 230);
            Press(hero, JUMP, tick % 37 < 8);
            Press(hero, SHOOT, tick % 11 < 5);
            Ticks();
            most = Math.Max(most, Fight.Now.Bullets.Count);
            hashes.Add(Fight.Now.Hash());
        }
        Assert.False(Stage.IsEnd);
        Assert.Equal(Length, hashes.Count);
        Assert.True(most > 2, $"at most {most} shots flew");
        Assert.True(hero.Hp < hero.MaxHp, "nobody has hit the hero");
        if (Environment.GetEnvironmentVariable(Report) is { } file) File.WriteAllText(file, string.Join('\n', hashes.Select(h => h.ToString("x16", CultureInfo.InvariantCulture))));
    }

    private static void Press(Hero hero, ButtonId key, bool on)
    {
        if (on) hero.Down.Add(key);
        else hero.Down.Remove(key);
    }

    [Fact]
    public void Two_processes_agree_on_every_tick()
    {
        Directory.CreateDirectory(Folder);
        string[] files = [Path.Combine(Folder, "one"), Path.Combine(Folder, "two")];
        Process[] games = [.. files.Select(Begin)];
        foreach (Process game in games)
            using (game)
            {
                string said = game.StandardOutput.ReadToEnd();
                game.WaitForExit();
                Assert.True(game.ExitCode == 0, said);
            }
        string[] one = File.ReadAllLines(files[0]), two = File.ReadAllLines(files[1]);
        int differs = Enumerable.Range(0, Length).FirstOrDefault(i => one[i] != two[i], -1);
        Assert.True(differs < 0, $"they differ from tick {differs} on");
    }

    private static Process Begin(string file)
    {
        string test = $"{typeof(ReplayTests).FullName}.{nameof(A_long_fight_has_a_hash_that_follows_from_its_keys)}";
        return Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["-method", test, "-noLogo", "-noColor"]) { RedirectStandardOutput = true, Environment = { [Report] = file } })!;
    }
}
