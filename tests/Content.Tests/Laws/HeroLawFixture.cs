using Varno.Battle;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>Uses the skills of all heroes in many ways, each for no longer than it takes to see what comes of it.</summary>
public abstract class HeroLawFixture : PracticeFixture
{
    private const int Second = 18, Tap = 3, Lasts = 66, Blow = 8, Before = 34, Burns = 106;
    /// <summary>What a habit does by itself is told without a row.</summary>
    private const int ByHabit = 0;
    private const string Other = "another";
    private const float Height = 3, LongReach = 9;
    /// <summary>When the key is pressed: for all steps of a combo, and for those that a full charge opens.</summary>
    private static readonly int[] Combo = [0, 24, 48], Charged = [0, 50, 62, 76], Fullest = [0, 64];

    /// <summary>How a skill is used, and where its targets are.</summary>
    protected sealed record Way(params Vector2[] Foes)
    {
        /// <summary>With all of its steps, and not only until somebody is hit.</summary>
        public bool IsWhole { get; init; }
        /// <summary>Whole, and with the highest charge that there is.</summary>
        public bool IsFullest { get; init; }
        /// <summary>Keys that are down for a while before, and stay so.</summary>
        public string[] Held { get; init; } = [];
        /// <summary>How far the weapon in hand reaches.</summary>
        public float Reach { get; init; } = LongReach;
        /// <summary>Pictures a second; 0 is one a tick.</summary>
        public int Rate { get; init; }
        /// <summary>He has jumped so many ticks before.</summary>
        public int Jumps { get; init; }
        /// <summary>He stands on a ledge, and the foes below it.</summary>
        public bool IsAbove { get; init; }
        /// <summary>So far whoever is hit goes at once.</summary>
        public Vector2 Flees { get; init; }
        /// <summary>And it is somebody else who has come there in his body: only his hits count.</summary>
        public bool IsAnother { get; init; }
        /// <summary>The first hit beats them.</summary>
        public bool IsFrail { get; init; }
        /// <summary>How wide and how tall they are.</summary>
        public Vector2 Size { get; init; } = new(1, 2);
        /// <summary>They stand on a step of this height, whose edge is two before the first one.</summary>
        public float Step { get; init; }
        /// <summary>Something that breaks stands in the way.</summary>
        public bool HasPot { get; init; }
    }

    /// <param name="Burnt">The rows that have set somebody on fire.</param>
    /// <param name="IsUsed">It has cost something, or opened a step.</param>
    /// <param name="IsHidden">Something came of it, but never where the player could see it.</param>
    /// <param name="Busy">For so many ticks he did nothing else.</param>
    /// <param name="Carried">So far ahead, and so high, it has taken him.</param>
    /// <param name="OnAir">A motion for the ground that he has made before he came down to it.</param>
    protected sealed record Done(Sandbag.Hit[] Hits, HashSet<int> Burnt, bool IsUsed, bool IsHidden, int Busy, Vector2 Carried, string? OnAir)
    {
        public bool HasHit => Hits.Length > 0;
        public IEnumerable<int> Rows => Hits.Select(hit => hit.Row).Distinct();
    }

    private const float StepLength = 8, BeforeFoe = 2;

    private SceneObject _ledge = null!, _pot = null!, _step = null!;

    /// <summary>Both skills of all heroes, one after the other.</summary>
    /// <param name="inAllSorts">Also those that a player can choose instead.</param>
    /// <param name="wants">Whose.</param>
    protected IEnumerable<(CHARACTER_TABLE Hero, int Slot, SKILL_TABLE Skill, string Name)> EachSkill(bool inAllSorts = false, Predicate<CHARACTER_TABLE>? wants = null)
    {
        Begin();
        foreach (CHARACTER_TABLE row in HeroIds().Select(id => Data.CHARACTER_TABLE_DICT[id]).Where(row => wants?.Invoke(row) != false))
        {
            Practise(row.n_ID);
            _ledge = Block(Aside, 0, 1.4f, 0.5f);
            _step = Block(Aside, 0, StepLength, 4);
            _pot = Block(Aside, 0, 0.5f, 1);
            _pot.Add<StageHurtObj>();
            _pot.Layer = Layers.Number("Enemy");
            foreach ((_, int slot) in EachSort(Pupil).TakeWhile(each => inAllSorts || each.Sort == 0))
                if (Pupil.PlayerSkills[slot].BulletData is { } skill) yield return (row, slot, skill, $"{row.s_NAME} {skill.n_ID}");
            GoHome();
        }
    }

    /// <summary>Whatever is left of an earlier use needn't run to its end.</summary>
    protected void Clear()
    {
        Pupil.Control!.ClearSkill();
        if (Pupil.CurMainStatus == MainStatus.SKILL) Pupil.SetStatus(MainStatus.IDLE, SubStatus.IDLE);
    }

    protected Done Use(int slot, Way way)
    {
        Clear();
        WeaponStruct skill = Rest(slot, way.Foes), other = Pupil.PlayerSkills[1 - slot];
        other.MagazineRemain = 0;
        other.LastUseTimer.TimerStart();
        Pupil.Aim.UpdateAimRangeByWeapon(new() { BulletData = new() { f_DISTANCE = way.Reach } });
        foreach (string key in way.Held) Keyboard.Feed(key, true);
        if (way.Held.Length > 0) Ticks(Before);
        float height = way.IsAbove ? Height : 0;
        _ledge.Transform.Position = new(way.IsAbove ? -0.4f : Aside, Floor + height - 0.25f, 0);
        _pot.Transform.Position = new(way.HasPot ? 2 : Aside, Floor + 0.5f, 0);
        _step.Transform.Position = new(way.Step > 0 ? way.Foes[0].X - BeforeFoe + StepLength / 2 : Aside, Floor + way.Step - 2, 0);
        for (int i = 0; i < way.Foes.Length; i++)
        {
            BoxCollider2D body = Bags[i].SceneObject.Get<BoxCollider2D>()!;
            (body.Size, body.ComponentEnabled, Bags[i].Activate, Bags[i].IsFrail) = (way.Size, true, true, way.IsFrail);
            Bags[i].Transform.Position = new(way.Foes[i].X, Floor + way.Foes[i].Y + way.Step + way.Size.Y / 2, 0);
        }
        Pupil.Controller.SetLogicPosition(new(new Vector3(0, Floor + height, 0)));
        Pupil.Velocity = VInt3.zero;
        Pupil.Dash.ResetDashChance();
        Pass(2, way.Rate);
        if (way.Jumps > 0) Keyboard.Feed("S", true);
        Pass(way.Jumps, way.Rate);
        foreach (Sandbag bag in Bags)
        {
            bag.sNetSerialID = "sandbag";
            bag.Hits.Clear();
        }
        int[] presses = !way.IsWhole ? [0] : skill.ChargeTime.Length < 2 ? Combo : way.IsFullest ? Fullest : Charged;
        HashSet<int> burnt = [];
        string? onAir = null;
        bool isDown = false;
        (int gauge, int busy, bool isUsed, bool isSeen, bool isOut) = (Pupil.selfBuffManager.nMeasureNow, 0, false, false, false);
        for (int tick = 0; tick < presses[^1] + Lasts && (way.IsWhole || !Bags.Any(bag => bag.Hits.Exists(hit => hit.BySkill))); tick++)
        {
            // A charge goes off with the second press.
            bool again = !way.IsWhole && skill.ChargeTimer.IsStarted();
            if (presses.Contains(tick) || again && tick == Second) Keyboard.Feed(Keys[slot], true);
            if (presses.Contains(tick - Tap) || tick == Second + Tap) Keyboard.Feed(Keys[slot], false);
            // Some wait for a blow, and answer it when their key calls them.
            if (way.IsWhole && tick == Blow && Pupil.Control!.GuardCalculate(new())) presses = [0, Blow + Tap, .. presses[1..]];
            Pupil.Hp = Pupil.MaxHp;
            int[] seen = [.. Bags.Select(bag => bag.Hits.Count)];
            Pass(1, way.Rate);
            isDown |= Pupil.IsInGround();
            if (Pupil.CurMainStatus == MainStatus.SKILL)
            {
                busy++;
                if (!isDown && Pupil.SceneObject.GetAllBelow<Animator>()[0].CurrentClip() is { Stands: true } clip) onAir = clip.Name;
            }
            isUsed |= skill.MagazineRemain < skill.BulletData!.n_MAGAZINE || skill.Reload_index > 0 || Pupil.selfBuffManager.nMeasureNow < gauge;
            foreach (BulletBase shot in Fight.Now.Bullets)
            {
                isOut = true;
                isSeen |= VarnoBattleUtility.IsInsideScreen(shot.Transform.Position);
            }
            for (int i = 0; i < Bags.Length; i++)
            {
                if (seen[i] == 0 && Bags[i].Hits.Count > 0 && Bags[i].sNetSerialID != Other)
                {
                    Bags[i].Transform.Position += new Vector3(way.Flees, 0);
                    if (way.IsAnother)
                    {
                        Bags[i].sNetSerialID = Other;
                        Bags[i].Hits.Clear();
                    }
                }
                if (!Bags[i].selfBuffManager.CheckHasEffect(Burns)) continue;
                burnt.UnionWith(Bags[i].Hits.Skip(seen[i]).Select(hit => hit.Row));
                Bags[i].selfBuffManager.ClearBuff();
            }
        }
        foreach (string key in (string[])[.. way.Held, "S", Keys[slot]]) Keyboard.Feed(key, false);
        Pupil.Aim.UpdateAimRangeByWeapon(Pupil.Slots.Weapon);
        return new([.. Bags.SelectMany(bag => bag.Hits).Where(hit => hit.BySkill && hit.Row != ByHabit)], burnt, isUsed, isOut && !isSeen, busy, new(Pupil.Controller.LogicPosition.vec3.X, Pupil.Controller.LogicPosition.vec3.Y - Floor - height), onAir);
    }

    protected static void Pass(int ticks, int rate)
    {
        if (rate == 0) Ticks(ticks);
        else
            for (int until = GameLogicUpdateManager.GameFrame + ticks; GameLogicUpdateManager.GameFrame < until;) Frames(1, 1f / rate);
    }
}
