using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Habits that act at a moment do what their tips say, for a hero of the real game who holds a gun.</summary>
public sealed class PlayedHabitTests : PracticeFixture
{
    private sealed class Warden : EnemyControllerBase;

    /// <summary>Habits have two stronger forms, and a few bring others that nobody sees by themselves.</summary>
    private const int First = 30013, Unseen = 30091, Strongest = 30299, Forms = 100;

    private const int Hero = 32, Gun = 4, Raised = 1, Burns = 3, Pepper = 7, Syrup = 8, Ember = 40011, HensEmber = 40305, Vinegar = 40017, Draws = 400, FirstSkill = 0, SecondSkill = 1;
    private const int Breath = 40, Shell = 13;
    private const string Shoots = "A", Jumps = "S", Dashes = "D";

    internal static bool IsPlayed(int habit) => habit is > 30000 and <= Strongest && habit % Forms >= First % Forms;

    private WeaponStruct Weapon => Pupil.Slots.Weapon;
    private PerBuffManager Mine => Pupil.selfBuffManager;
    private PerBuffManager Theirs => Bags[0].selfBuffManager;
    private RefPassiveskill Habits => Pupil.tRefPassiveskill!;

    /// <summary>By the habit's row: whether it shows.</summary>
    private Dictionary<int, Func<bool>> Cases => new()
    {
        [30013] = () => Rested(FirstSkill, () => Habits.HitSkillTrigger(Weapon.BulletData!, Gun, Mine, Fallen(), 100, 100, false, null)) is > 900 and < 1200,
        [30014] = () => { Pupil.PlayerSkills[SecondSkill].MagazineRemain = 0; for (int i = 0; i < Draws; i++) Habits.HurtTrigger(Gun, Mine, null); return Pupil.PlayerSkills[SecondSkill].MagazineRemain > 0; },
        [30015] = () => { Weapon.MagazineRemain = 1; Hold(Shoots, 3); return Weapon.MagazineRemain == 5; },
        [30016] = () => Harder(1.2f, () => Weapon.MagazineRemain = 2, () => Weapon.MagazineRemain = Weapon.BulletData!.n_MAGAZINE),
        [30017] = () => More(Boss().selfBuffManager) == More(Theirs) + 8,
        [30018] = () => Habits.GetSkillResistanceSPBuff(Data.SKILL_TABLE_DICT[Ember], Gun, 1, 1, Boss().selfBuffManager, Mine, false) == 6,
        [30019] = () => Harder(1.15f, () => Theirs.AddBuff(Burns, 1, 0, 0), Theirs.ClearBuff),
        [30020] = () => Harder(1.08f, () => Mine.AddBuff(Raised, 0, 0, 0), Mine.ClearBuff, raised: 1.12f),
        [30021] = () => { Pupil.Hp = Pupil.MaxHp / 2; Theirs.AddBuff(Burns, 1, 0, 0); Hold(Shoots, 12); return Pupil.Hp == Pupil.MaxHp / 2 + Pupil.MaxHp / 100; },
        [30022] = () => { Warden boss = Boss(); for (int i = 0; i < Draws; i++) Habits.HitSkillTrigger(Weapon.BulletData!, Gun, Mine, boss.selfBuffManager, 100, 100, false, null); return boss.selfBuffManager.CheckHasEffectByCONDITIONID(Syrup, 0); },
        [30023] = () => { Hold(Shoots, 12); return Bags[0].Lost.Contains(Bags[0].MaxHp / 100); },
        [30024] = () => { Hold(Shoots, 3); Ticks(20); Theirs.AddBuff(Raised, 0, 0, 0); Hold(Shoots, 3); Ticks(10); return Theirs.listBuffs.Count == 0 && Mine.listBuffs.Count == 0; },
        [30025] = () => { Hold(Shoots, 3); Ticks(20); Theirs.AddBuff(Raised, 0, 0, 0); Hold(Shoots, 3); Ticks(10); return Theirs.listBuffs.Count == 0 && Mine.CheckHasEffectByCONDITIONID(Raised, 0); },
        [30026] = () => { Ticks(3); Mine.AddBuff(Syrup, 0, 0, 0); Ticks(3); bool isGone = Mine.listBuffs.Count == 0; Mine.AddBuff(Syrup, 0, 0, 0); Ticks(3); return isGone && Mine.listBuffs.Count > 0; },
        [30027] = () => Share(() => Habits.CheckPreventBuffPS(Data.CONDITION_TABLE_DICT[Pepper].n_EFFECT)) is > 0.4f and < 0.6f,
        [30028] = () => Share(() => Lets(Ember)) is > 0.05f and < 0.16f && Share(() => Lets(HensEmber)) > 0 && Share(() => Lets(Vinegar)) == 0,
        [30029] = () => { Ticks(3); int shell = Mine.sBuffStatus.nEnergyShield; Mine.ReduceDmgByEnergyShield(shell + 1); Ticks(6); return shell == Pupil.MaxHp / 20 && IsHitBy(30029); },
        [30030] = () => { Bags[0].Transform.Position = new(0.5f, Floor + 1, 0); Hold(Jumps, 4); Ticks(2); bool soon = IsHitBy(30030); Hold(Jumps, 2); Ticks(12); return !soon && IsHitBy(30030); },
        [30031] = () => { Hold(Shoots, 3); Ticks(25); return IsHitBy(30031); },
        [30032] = () => { Hold(Shoots, 3); Ticks(40); return Bags[0].Hits.Count(hit => hit.Row == 30032) >= 3; },
        [30033] = () => { Ticks(3); bool soon = Pupil.IsUnBreakX(); Pupil.Hp = Pupil.MaxHp / 10; Ticks(3); return !soon && Pupil.IsUnBreakX(); },
        [30034] = () => { Ticks(3); Mine.ClearBuff(); Hold(Shoots, 10); Ticks(20); bool soon = Mine.CheckHasEffectByCONDITIONID(Breath, 0); Ticks(30); return !soon && Mine.CheckHasEffectByCONDITIONID(Breath, 0); },
        [30035] = () => More(Small().selfBuffManager) == More(Boss().selfBuffManager) + 8,
        [30036] = () => Less(Small(), false) == 6 && Less(Boss(), false) == 0,
        [30037] = () => { (int, int, int) Now() => (More(Mine), Less(Pupil, false), Less(Pupil, true)); (int, int, int) before = Now(); StageRun.Current.IsPvp = true; (int, int, int) duel = Now(); StageRun.Current.IsPvp = false; return duel == (before.Item1 + 4, 4, 8) && before.Item3 == 4; },
        [30038] = () => At(2) == At(5) + 10,
        [30039] = () => At(12) == At(5) + 10,
        [30040] = () => With(WeaponType.Melee) == With(WeaponType.Spray) + 8,
        [30041] = () => { Habits.HurtTrigger(Gun, Mine, Pupil.Shots.FireFromLastPoint); Ticks(6); return IsHitBy(30041); },
        [30042] = () => { Bags[0].Transform.Position = new(0, Floor - 9, 0); Hold(Shoots, 3); bool soon = Flying(30042) > 0; Ticks(20); Hold(Jumps, 4); Hold(Shoots, 3); int moths = Flying(30042); return !soon && moths == 2; },
        [30043] = () => { Hold(Dashes, 3); Ticks(2); return Flying(30043) == 1; },
        [30044] = () => (Habits.GetAddStatus(3, Gun), Habits.GetAddStatus(5, Gun), Habits.GetAddStatus(7, Gun)) == (20, 300, 1000),
        [30045] = () => { Habits.HitSkillTrigger(Weapon.BulletData!, Gun, Mine, Fallen(), 100, 100, false, null); Hold(Shoots, 3); Ticks(25); bool helps = IsHitBy(30031) && IsHitBy(30032); Ticks(180); return helps && !Habits.listUsePassiveskill.Exists(habit => habit.tSKILL_TABLE.n_ID == 30031); },
        [30046] = () => { for (int i = 0; i < Draws; i++) Habits.HitSkillTrigger(Weapon.BulletData!, Gun, Mine, Theirs, 100, 1000, false, null); return Mine.sBuffStatus.nEnergyShield == 400; },
        [30047] = () => { Pupil.Hp = Pupil.MaxHp / 2; for (int i = 0; i < Draws; i++) Habits.HurtTrigger(Gun, Mine, null); return Pupil.Hp == Pupil.MaxHp / 2 + Pupil.MaxHp * 3 / 100; },
        [30048] = () => { bool Raises(int slot) { Habits.UseSkillTrigger(1 << slot, 0, new() { nWeaponCheck = Gun }, Mine, null); return Mine.CheckHasEffectByCONDITIONID(Raised, 0); } return !Raises(FirstSkill) && Raises(SecondSkill); },
        [30049] = () => Harder(1.2f, () => Weapon.MagazineRemain = Weapon.BulletData!.n_MAGAZINE, () => Weapon.MagazineRemain = 2),
        [30050] = () => { Pupil.Hp = Pupil.MaxHp; int whole = More(Theirs); Pupil.Hp = Pupil.MaxHp / 2; return whole == More(Theirs) + 10; },
        [30051] = () => { Pupil.Hp = Pupil.MaxHp / 2; Mine.AddBuff(Shell, 0, Pupil.MaxHp, 0); Mine.ReduceDmgByEnergyShield(Mine.sBuffStatus.nEnergyShield + 1); Ticks(3); return Pupil.Hp == Pupil.MaxHp / 2 + Pupil.MaxHp * 4 / 100; },
        [30052] = () => (Off(12), Off(5)) == (8, 0),
        [30053] = () => (Off(2), Off(5)) == (10, 0),
        [30054] = () => { int With(int percent) => Habits.GetSkillResistanceSPBuff(Data.SKILL_TABLE_DICT[Ember], Gun, percent, 100, Theirs, Mine, false); return (With(30), With(50)) == (10, 0); },
        [30055] = () => Rested(FirstSkill, () => { Weapon.MagazineRemain = 1; Hold(Shoots, 3); }) is > 1400 and < 2000,
        [30056] = () => Rested(SecondSkill, () => Habits.UseSkillTrigger(1 << FirstSkill, 0, new() { nWeaponCheck = Gun }, Mine, null)) is > 1400 and < 1700,
        [30057] = () => Harder(1.15f, () => Theirs.AddBuff(Syrup, 1, 0, 0), Theirs.ClearBuff),
        [30058] = () => { Habits.HitSkillTrigger(Weapon.BulletData!, Gun, Mine, Fallen(), 100, 100, false, null); return Mine.CheckHasEffectByCONDITIONID(Raised, 0); },
        [30059] = () => Share(() => Habits.CheckPreventBuffPS(Data.CONDITION_TABLE_DICT[Syrup].n_EFFECT)) is > 0.4f and < 0.6f,
        [30060] = () => { Weapon.MagazineRemain = 1; Habits.HitSkillTrigger(Weapon.BulletData!, Gun, Mine, Fallen(), 100, 100, false, null); return Weapon.MagazineRemain == 3; },
        [30061] = () => { Pupil.Hp = Pupil.MaxHp / 10; Ticks(3); return Pupil.Hp == Pupil.MaxHp / 10 + Pupil.MaxHp / 100; },
        [30062] = () => { for (int i = 0; i < Draws; i++) Habits.HitSkillTrigger(Weapon.BulletData!, Gun, Mine, Theirs, 100, 100, false, null); return Theirs.CheckHasEffectByCONDITIONID(Burns, 0); },
        [30063] = () => With(WeaponType.Spray) == With(WeaponType.Melee) + 6,
    };

    [Fact]
    public void They_keep_their_word()
    {
        Begin();
        Assert.Equal(from id in Data.SKILL_TABLE_DICT.Keys where id is >= First and < Unseen orderby id select id, Cases.Keys);
        Practise(Hero, 1);
        Assert.Equal(WeaponType.Buster, (WeaponType)Weapon.WeaponData!.n_TYPE);
        List<string> idle = [];
        foreach ((int id, Func<bool> shows) in Cases)
        {
            Rest(0, [new(2, 0)]);
            Bags[0].Hits.Clear();
            Weapon.MagazineRemain = Weapon.BulletData!.n_MAGAZINE;
            Habits.AddPassivesSkill(id, Gun, 1, false);
            Habits.PreloadAllPassiveskill(row => StageResManager.LoadBulletBySkillTable(row), _ => { });
            if (!shows()) idle.Add($"{id} {Data.SKILL_TABLE_DICT[id].w_NAME}: {string.Join(", ", Bags[0].Hits)}");
            Habits.RemovePassiveSkill(id);
            Habits.RemovePassiveSkill(Data.SKILL_TABLE_DICT[id].n_MOTION_DEF);
        }
        Faults.None(idle);
    }

    private static void Hold(string key, int ticks)
    {
        Keyboard.Feed(key, true);
        Ticks(ticks);
        Keyboard.Feed(key, false);
        Ticks(3);
    }

    private bool IsHitBy(int row) => Bags[0].Hits.Exists(hit => hit.Row == row);

    private static float Share(Func<bool> happens) => Enumerable.Range(0, Draws).Count(_ => happens()) / (float)Draws;

    private int More(PerBuffManager against) => Habits.GetSkillDmgBuff(Weapon.BulletData!, Gun, 1, Mine, against, false);

    private int Less(StageObjBase from, bool byCompanion) => Habits.GetSkillResistanceSPBuff(Data.SKILL_TABLE_DICT[Ember], Gun, 1, 1, from.selfBuffManager, Mine, byCompanion);

    /// <summary>What he adds to a hit on somebody so far ahead.</summary>
    private int At(float distance)
    {
        Bags[0].Transform.Position = Pupil.Transform.Position + new Vector3(distance, 0, 0);
        return More(Theirs);
    }

    /// <summary>What he adds to a hit with such a weapon in the other hand.</summary>
    private int With(WeaponType kind)
    {
        WeaponStruct other = Pupil.PlayerWeapons[1];
        WEAPON_TABLE held = other.WeaponData!;
        other.WeaponData = Data.WEAPON_TABLE_DICT.Values.First(w => w.n_TYPE == (int)kind);
        int more = More(Theirs);
        other.WeaponData = held;
        return more;
    }

    /// <summary>What he takes off a hit by somebody so far ahead.</summary>
    private int Off(float distance)
    {
        At(distance);
        return Less(Bags[0], false);
    }

    private static int Flying(int row) => Fight.Now.Bullets.Count(bullet => bullet.GetBulletData.n_ID == row);

    private bool Lets(int shot)
    {
        Habits.fNowTotalLeftTime += 1;
        return Habits.CheckIgnoreSkill(Data.SKILL_TABLE_DICT[shot], Gun);
    }

    /// <summary>What one shot does when it counts, and when it doesn't.</summary>
    private bool Harder(float by, Action when, Action otherwise, float raised = 1)
    {
        float with = One(when), without = One(otherwise);
        return MathF.Abs(with / without / by / raised - 1) < 0.03f;

        float One(Action before)
        {
            Ticks(20);
            Bags[0].Hits.Clear();
            before();
            Fight.Now.Seed = 7;
            Hold(Shoots, 2);
            Ticks(6);
            return Bags[0].Hits.First(hit => hit.Row == Weapon.BulletData!.n_ID).Damage;
        }
    }

    /// <summary>How many milliseconds of a skill's rest something takes away.</summary>
    private long Rested(int slot, Action by)
    {
        UpdateTimer rest = Pupil.PlayerSkills[slot].LastUseTimer;
        rest.TimerStart();
        by();
        return rest.GetMillisecond();
    }

    private static PerBuffManager Fallen()
    {
        Warden foe = Boss();
        foe.Hp = 0;
        return foe.selfBuffManager;
    }

    private static Warden Small() => Boss(0);

    private static Warden Boss(int flag = 1)
    {
        Warden boss = new SceneObject("warden").Add<Warden>();
        (boss.EnemyData, boss.Hp, boss.MaxHp) = (new() { n_SP_FLAG = flag }, 1000, 1000);
        boss.selfBuffManager.Init(boss);
        return boss;
    }
}
