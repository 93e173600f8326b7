using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>What each habit brings in long fights, beside the same fights without it: against a Warden, and against several small foes.</summary>
public sealed class HabitMeasure : PracticeFixture
{
    private const int First = 30001, Unseen = 30091, Forms = 3, Form = 100;
    private const int Hero = 98, Gun = 7, Blade = 3, Level = 60, Cloths = 100001, Coppers = 1;
    /// <summary>What six pieces of gear bring.</summary>
    private const int Armour = 195, Padding = 1950;
    private const int Turn = 200, Length = 6 * Turn, Fights = 16;
    /// <summary>The blows in a fight, and how many would beat him. Nobody strikes the last one.</summary>
    private const int Blows = 14, Stands = 13;
    private const float Least = 0.12f;
    private const int Small = 5, Ember = 40011, Burns = 3, Raised = 1, Pepper = 7, AllSlots = 0xFFFF;

    /// <summary>How a turn begins, with the ticks in which each key goes down and comes up: he jumps twice, on his way over whoever is near, and dashes.</summary>
    private static readonly (string Key, int From, int To)[] Acts = [("Right", 1, 16), ("S", 1, 3), ("S", 5, 8), ("D", 33, 36)];
    /// <summary>Then he stays, shoots, and uses each skill as soon as it is ready. At last he takes a breath.</summary>
    private const int Lands = 32, Stays = 46, LastSkill = 134, Breathes = 150, Tap = 3;
    private const string Shoots = "A";
    /// <summary>How far away the first foe is, from turn to turn, and how far the others are from each other.</summary>
    private static readonly float[] Distances = [1.2f, 5, 9];
    private const float Apart = 0.7f;

    private enum Event { None, TheyBurn, TheyAreRaised, TheyDodge, TheyStrikeHome, HeIsRaised, HeIsPeppered }

    /// <summary>Whoever waits for something has a line here. It happens every ten seconds, also without the habit.</summary>
    private static readonly Dictionary<int, Event> WaitFor = new()
    {
        [30006] = Event.TheyDodge, [30019] = Event.TheyBurn, [30020] = Event.HeIsRaised, [30021] = Event.TheyBurn, [30024] = Event.TheyAreRaised,
        [30025] = Event.TheyAreRaised, [30026] = Event.HeIsPeppered, [30027] = Event.HeIsPeppered, [30044] = Event.TheyStrikeHome,
    };

    /// <summary>What he has done, lost and gained, and the ticks in which he had pepper in his eyes, or a foe some condition.</summary>
    private sealed class Sums
    {
        public double Harm, Hurt, Mended, OnHim, OnThem;
    }

    /// <summary>Hangs where it was put, and strikes when it is told to.</summary>
    private sealed class Partner : EnemyControllerBase
    {
        private const int Hit = 180 + 20 * Level, WardenHits = 100, SmallHits = 12;
        public const int Attack = 147 + 16 * Level;

        public double Lost;

        public static Partner Hang(bool isWarden, Event happens)
        {
            var body = new SceneObject("partner") { Layer = Layers.Number("Enemy") };
            body.Add<BoxCollider2D>().Size = new(1, 2);
            Partner made = body.Add<Partner>();
            made.EnemyData = new()
            {
                n_SP_FLAG = isWarden ? 1 : 0, n_TYPE = isWarden ? 2 : 0, n_ATK = Attack, n_DEF = 8 + 2 * Level, n_HP = Hit * (isWarden ? WardenHits : SmallHits),
                n_DODGE = happens == Event.TheyDodge ? 400 + 12 * Level : 0, n_ZOR = happens == Event.TheyStrikeHome ? 800 : 0, n_CRIDMG = 5000,
            };
            (made.sNetSerialID, made.Activate) = ("partner", true);
            made.selfBuffManager.Init(made);
            made.BeginLife(made.EnemyData.n_HP);
            return made;
        }

        public override int Hurt(HurtPassParam hit)
        {
            Lost += hit.dmg;
            return Hp -= hit.dmg;
        }

        public override Vector3 HitBack(int BackPos, Vector3 dir) => default;

        /// <summary>For whoever is beaten there comes another one at once. A Warden stays.</summary>
        public void Go(float x)
        {
            if (Hp < 1 || IsBoss) Hp = MaxHp;
            Transform.Position = new(x, Floor + 1, 0);
            selfBuffManager.UpdateBuffTime();
        }

        public void Strike(VarnoCharacter hero, SKILL_TABLE with)
        {
            BulletBase shot = BulletBase.Take(with)!;
            shot.UpdateBulletData(with);
            shot.SetBulletAtk(null, selfBuffManager.sBuffStatus, EnemyData);
            shot.Active(hero.AimPosition + Vector3.UnitX, -Vector3.UnitX, targetMask);
        }
    }

    private readonly Dictionary<(Event, bool), Sums> _without = [];
    private SKILL_TABLE _blow = null!;

    private RefPassiveskill Own => Pupil.tRefPassiveskill!;

    [Fact(Explicit = true)]
    public void Habits()
    {
        Begin();
        Arm();
        Practise(Hero, 0);
        Pupil.SetPBP.tPlayerStatus!.nDEF += Armour;
        Pupil.SetPBP.tPlayerStatus.nHP += Padding;
        HeroGear.FillValues(Pupil, true);
        _blow = Data.SKILL_TABLE_DICT[Ember].Clone();
        _blow.f_EFFECT_X = 100f * Pupil.MaxHp / Stands / (Partner.Attack - Pupil.GetDEF(0));
        foreach (SKILL_TABLE row in Data.SKILL_TABLE_DICT.Values.Where(row => row.n_ID is >= First and < Unseen).OrderBy(row => row.n_ID).ToArray())
        {
            string name = SkillTexts.Name(row);
            if (!Measured.IsWanted(name) || !Measured.IsMine()) continue;
            SKILL_TABLE[] forms = [.. Enumerable.Range(0, Forms).Select(form => Data.SKILL_TABLE_DICT.GetValueOrDefault(row.n_ID + Form * form)).OfType<SKILL_TABLE>()];
            Measured.Row("habits", [row.n_ID, name, .. Compare(forms, isWarden: true), .. Compare(forms, isWarden: false)]);
        }
    }

    /// <summary>A gun and a Blade, both as good as he is.</summary>
    private void Arm()
    {
        Give(RewardType.Item, Cloths, 1_000_000);
        Give(RewardType.Item, Coppers, 100_000_000);
        foreach ((int weapon, sbyte hand) in ((int, sbyte)[])[(Gun, 1), (Blade, 2)])
        {
            if (!Net.dicWeapon.ContainsKey(weapon)) Give(RewardType.Weapon, weapon);
            Ask(new WeaponAddExpReq { WeaponID = weapon, ItemConsumptionList = [new() { ItemID = Cloths, Amount = 100_000 }] });
            if ((hand == 1 ? Me.MainWeaponID : Me.SubWeaponID) != weapon) Ask(new WeaponWieldReq { WeaponID = weapon, WieldPart = hand });
        }
    }

    /// <summary>A cell for each of the sums, with a number for each form of the habit.</summary>
    private string[] Compare(SKILL_TABLE[] forms, bool isWarden)
    {
        Event happens = WaitFor.GetValueOrDefault(forms[0].n_ID);
        if (!_without.TryGetValue((happens, isWarden), out Sums? plain)) _without[(happens, isWarden)] = plain = Measure(null, happens, isWarden);
        Sums[] with = [.. forms.Select(form => Measure(form, happens, isWarden))];
        const double All = Fights * Length / 100.0;
        return
        [
            Cell(sums => 100 * (sums.Harm / plain.Harm - 1)), Cell(sums => 100 * (sums.Hurt / plain.Hurt - 1)), Cell(sums => 100 * (sums.Mended - plain.Mended) / Fights),
            Cell(sums => (sums.OnHim - plain.OnHim) / All), Cell(sums => (sums.OnThem - plain.OnThem) / All),
        ];

        string Cell(Func<Sums, double> value)
        {
            string[] numbers = [.. with.Select(sums => FormattableString.Invariant($"{value(sums):0.0}"))];
            return numbers.All(number => number is "0.0" or "-0.0") ? "-" : string.Join(' ', numbers);
        }
    }

    private Sums Measure(SKILL_TABLE? habit, Event happens, bool isWarden)
    {
        Partner[] foes = [.. Enumerable.Range(0, isWarden ? 1 : Small).Select(_ => Partner.Hang(isWarden, happens))];
        var sums = new Sums();
        for (int fight = 1; fight <= Fights; fight++)
        {
            Rest(0, []);
            Fight.Now.Seed = (uint)fight;
            // Nothing of an earlier fight is known any more.
            StageRun.Current.Results.Clear();
            Own.fNowTotalLeftTime = 0;
            if (habit is not null) Own.AddPassivesSkill(habit.n_ID, AllSlots, Level, false);
            Own.PreloadAllPassiveskill(row => StageResManager.LoadBulletBySkillTable(row), effect => StageResManager.LoadFx(effect, 10));
            HeroGear.FillValues(Pupil, true);
            foreach (StageObjBase fighter in (StageObjBase[])[Pupil, .. foes]) fighter.selfBuffManager.EndAll();
            Play(foes, happens, new(fight), sums);
            for (int row = habit?.n_ID ?? 0; row != 0; row = Data.SKILL_TABLE_DICT[row].n_MOTION_DEF) Own.RemovePassiveSkill(row);
        }
        sums.Harm = foes.Sum(foe => foe.Lost);
        foreach (Partner foe in foes) EngineObject.Remove(foe.SceneObject);
        return sums;
    }

    private void Play(Partner[] foes, Event happens, Random chance, Sums sums)
    {
        HashSet<int> blows = [.. Enumerable.Range(0, Blows).Select(_ => chance.Next(Length))];
        for (int tick = 0; tick < Length; tick++)
        {
            if (tick % Turn == 0) Happen(happens, foes);
            for (int i = 0; i < foes.Length; i++) foes[i].Go(Distances[tick / Turn % Distances.Length] + i * Apart);
            Act(tick % Turn);
            if (blows.Contains(tick))
            {
                Pupil.Hp = Math.Max(Pupil.Hp, (int)(Least * Pupil.MaxHp));
                foes[0].Strike(Pupil, _blow);
            }
            (int healed, int lost) = (Pupil.HealHp, Pupil.DmgHp);
            Ticks(1);
            sums.Mended += (Pupil.HealHp - healed) / (double)Pupil.MaxHp;
            sums.Hurt += (Pupil.DmgHp - lost) / (double)Pupil.MaxHp;
            if (Pupil.selfBuffManager.listBuffs.Exists(buff => buff.nBuffID == Pepper)) sums.OnHim++;
            if (foes[0].selfBuffManager.listBuffs.Exists(buff => buff.nBuffID != Burns)) sums.OnThem++;
        }
    }

    /// <summary>What he does in a tick of his turn.</summary>
    private void Act(int tick)
    {
        if (tick is 0 or Lands or Stays || tick > Stays && Rests(Pupil) && MathF.Abs(Pupil.Transform.Position.X) > Apart) Stand();
        foreach ((string key, int from, int to) in Acts)
            if (tick == from || tick == to) Keyboard.Feed(key, tick == from);
        if (tick is 0 or Breathes) Keyboard.Feed(Shoots, tick == 0);
        if (tick % Tap != 0) return;
        bool mayUse = tick % (2 * Tap) == 0 && tick is > Stays and < LastSkill && Rests(Pupil);
        for (int slot = 0; slot < Keys.Length; slot++) Keyboard.Feed(Keys[slot], mayUse && IsLoaded(Pupil, Pupil.PlayerSkills[slot]));
    }

    private void Happen(Event what, Partner[] foes)
    {
        if (what is Event.TheyBurn or Event.TheyAreRaised)
            foreach (Partner foe in foes) foe.selfBuffManager.AddBuff(what == Event.TheyBurn ? Burns : Raised, 1, 0, 0);
        if (what is Event.HeIsRaised or Event.HeIsPeppered) Pupil.selfBuffManager.AddBuff(what == Event.HeIsRaised ? Raised : Pepper, 0, 0, 0);
    }
}
