using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Uses skills in many ways, as short as can be: a use is over as soon as it is known what comes of it.</summary>
public abstract class HeroLawFixture : PracticeFixture
{
    protected const int Tap = 3;
    private const int Second = 18, Lasts = 62, Blow = 8, Bags3 = 3, Burns = 3;
    private const float Height = 3, LongReach = 9;
    /// <summary>When the key is pressed: for all steps of a combo, and for those that a full charge opens.</summary>
    private static readonly int[] Combo = [0, 24, 48], Charged = [0, 50, 62, 76];

    /// <summary>How a skill is used.</summary>
    protected sealed record Way(params Vector2[] Foes)
    {
        /// <summary>The ticks in which its key goes down.</summary>
        public int[] Presses { get; init; } = [0];
        /// <summary>Keys that are down for a while before, and stay so.</summary>
        public string[] Held { get; init; } = [];
        /// <summary>How far the weapon in hand reaches.</summary>
        public float Reach { get; init; } = LongReach;
        /// <summary>Pictures a second; 0 is one a tick.</summary>
        public int Rate { get; init; }
        /// <summary>He has jumped so many ticks before; below 0 he stands.</summary>
        public int Jumps { get; init; } = -1;
        /// <summary>He stands on a ledge, and the foes below it.</summary>
        public bool IsAbove { get; init; }
        /// <summary>Somebody strikes him meanwhile.</summary>
        public bool IsStruck { get; init; }
        /// <summary>Whether the first hit is enough.</summary>
        public bool IsBrief { get; init; }
    }

    private SceneObject _ledge = null!;

    /// <summary>All heroes, one after the other, and both of their skills.</summary>
    protected IEnumerable<(CHARACTER_TABLE Hero, int Slot, string Name)> EachSkill()
    {
        Begin();
        foreach (CHARACTER_TABLE row in Data.CHARACTER_TABLE_DICT.Values.OrderBy(row => row.n_ID).ToArray())
        {
            if (Environment.GetEnvironmentVariable("VARNO_HERO") is { } only && !only.Split(',').Contains(row.s_NAME)) continue;
            Practise(row.n_ID, Bags3);
            _ledge = Block(Aside * 4, 0, 1.4f, 0.5f);
            for (int slot = 0; slot < Keys.Length; slot++) yield return (row, slot, $"{row.s_NAME} {Pupil.PlayerSkills[slot].BulletData!.n_ID}");
            GoHome();
        }
    }

    protected int[] Steps(int slot) => Pupil.PlayerSkills[slot].ChargeTime.Length > 1 ? Charged : Combo;

    /// <param name="Burnt">The rows whose hits have set somebody on fire.</param>
    protected sealed record Done(Sandbag.Hit[] Hits, HashSet<int> Burnt, bool IsUsed)
    {
        public int[] Rows => [.. Hits.Select(hit => hit.Row).Distinct()];
    }

    protected Done Use(int slot, Way way)
    {
        float height = way.IsAbove ? Height : 0;
        Pupil.Control!.ClearSkill();
        if (Pupil.CurMainStatus == Varno.Game.Heroes.HeroStatus.MainStatus.SKILL) Pupil.SetStatus(Varno.Game.Heroes.HeroStatus.MainStatus.IDLE, Varno.Game.Heroes.HeroStatus.SubStatus.IDLE);
        WeaponStruct skill = Rest(slot, way.Foes);
        _ledge.Transform.Position = new(way.IsAbove ? -0.4f : Aside * 4, Floor + height - 0.25f, 0);
        WeaponStruct other = Pupil.PlayerSkills[1 - slot];
        other.MagazineRemain = 0;
        other.LastUseTimer.TimerStart();
        Pupil.Aim.UpdateAimRangeByWeapon(new() { BulletData = new() { f_DISTANCE = way.Reach } });
        foreach (string key in way.Held) Keyboard.Feed(key, true);
        if (way.Held.Length > 0) Pass(34, 0);
        Pupil.Controller.SetLogicPosition(new(new Vector3(0, Floor + height, 0)));
        Pupil.Velocity = VInt3.zero;
        Pass(2, way.Rate);
        if (way.Jumps >= 0)
        {
            Keyboard.Feed("S", true);
            Pass(way.Jumps, way.Rate);
        }
        foreach (Sandbag bag in Bags)
        {
            bag.Hits.Clear();
            bag.selfBuffManager.ClearBuff();
        }
        HashSet<int> burnt = [];
        (int gauge, bool isUsed) = (Pupil.selfBuffManager.nMeasureNow, false);
        for (int tick = 0; tick < way.Presses[^1] + Lasts && !(way.IsBrief && Bags.Any(bag => bag.Hits.Any(hit => hit.BySkill))); tick++)
        {
            // A charge goes off with the second press.
            bool again = way.Presses.Length == 1;
            if (way.Presses.Contains(tick) || again && tick == Second && skill.ChargeTimer.IsStarted()) Keyboard.Feed(Keys[slot], true);
            if (way.Presses.Contains(tick - Tap) || again && tick == Second + Tap) Keyboard.Feed(Keys[slot], false);
            if (way.Jumps >= 0 && tick == Tap) Keyboard.Feed("S", false);
            if (way.IsStruck && tick == Blow) Pupil.Control!.GuardCalculate(new());
            Pupil.Hp = Pupil.MaxHp;
            int[] seen = [.. Bags.Select(bag => bag.Hits.Count)];
            Pass(1, way.Rate);
            isUsed |= skill.MagazineRemain < skill.BulletData!.n_MAGAZINE || skill.Reload_index > 0 || Pupil.selfBuffManager.nMeasureNow < gauge;
            for (int i = 0; i < Bags.Length; i++)
            {
                if (!Bags[i].selfBuffManager.CheckHasEffectByCONDITIONID(Burns, 0)) continue;
                burnt.UnionWith(Bags[i].Hits.Skip(seen[i]).Select(hit => hit.Row));
                Bags[i].selfBuffManager.ClearBuff();
            }
        }
        foreach (string key in (string[])[.. way.Held, "S", Keys[slot]]) Keyboard.Feed(key, false);
        Pupil.Aim.UpdateAimRangeByWeapon(Pupil.Slots.Weapon);
        return new([.. Bags.SelectMany(bag => bag.Hits).Where(hit => hit.BySkill)], burnt, isUsed);
    }

    private static void Pass(int ticks, int rate)
    {
        if (rate == 0) Ticks(ticks);
        else
            for (int until = GameLogicUpdateManager.GameFrame + ticks; GameLogicUpdateManager.GameFrame < until;) Frames(1, 1f / rate);
    }
}
