using System.Runtime.CompilerServices;
using Varno.Battle;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>What a player's hands do counts, however short it is, and however late the skill acts.</summary>
[Trait("takes", "70 s")]
public sealed class HandTests : HeroLawFixture
{
    private const string Jump = "S", Dash = "D", Fire = "A", Change = "R", Moonstrike = "F";
    private const float Frame = 1 / 60f, Aimed = 0.5f;
    /// <summary>In frames: a tap, a usual press, and the time in which something must come of a key.</summary>
    private const int Tap = 2, Press = 9, Again = 60, Soon = 24, Ends = 240;
    /// <summary>In ticks: until a stick counts, a full charge, a press, and the latest shot.</summary>
    private const int Slow = 30, Fast = 144, Pushed = 8, Charges = 70, Holds = 4, Latest = 40;
    /// <summary>In frames: a key that comes up in the tick in which it ends a skill, in the next one, or after it; and when a jump is high enough for a dash, and the dash for a skill.</summary>
    private static readonly int[] Lets = [1, 4, 7];
    private const int Rises = 8, Flies = 4;
    private static readonly string[] UpAndBack = ["Keypad4", "Keypad8"];

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_now")] private static extern ref SkillPhase? Phase(HeroController hero);
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_since")] private static extern ref int Since(HeroController hero);
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_firsts")] private static extern ref List<SkillPhase> Firsts(HeroController hero);
    [UnsafeAccessor(UnsafeAccessorKind.Field)] private static extern ref int BreaksFrom(SkillPhase phase);
    [UnsafeAccessor(UnsafeAccessorKind.Field)] private static extern ref BreakBy BrokenBy(SkillPhase phase);
    [UnsafeAccessor(UnsafeAccessorKind.Field)] private static extern ref bool BreaksAlone(SkillPhase phase);
    [UnsafeAccessor(UnsafeAccessorKind.Field)] private static extern ref bool KeepsSide(SkillPhase phase);

    /// <summary>By a skill's row: why the other one can't follow at once.</summary>
    private static readonly Dictionary<int, string> HasToWait = new() { [23001] = "Stopp isn't back", [23011] = "nor is he here" };

    /// <summary>With a full gauge something bursts around him before he throws.</summary>
    private const int Furious = 22511;
    /// <summary>The line of fire of a fan that lies level however one aims.</summary>
    private const int Level = 8;

    private HeroController Control => (HeroController)Pupil.Control!;

    [Fact]
    public void A_short_tap_begins_its_own_work_and_an_aim_by_hand_lasts()
    {
        List<string> faults = [];
        foreach ((_, int slot, SKILL_TABLE skill, string name) in EachSkill(inAllSorts: true))
        {
            // One for each hand: their button comes with them.
            for (int hand = 0; hand < 2; hand++)
            {
                Wield(Data.FS_TABLE_DICT.Values.First());
                Pupil.PlayerPressSelect();
            }
            foreach (string key in (string[])[Jump, Dash, Fire, Change, Moonstrike, Keys[1 - slot]])
                if (!(key == Keys[1 - slot] && HasToWait.ContainsKey(skill.n_ID)) && IsLost(slot, key)) faults.Add($"{name}: a tap on {key} that should end it is lost");
            foreach (int rate in (int[])[Slow, Fast])
                if (skill.n_ID != Furious && skill.n_SHOTLINE != Level && Strays(slot, rate) is { } way) faults.Add($"{name}: flies to {way.X:0.0},{way.Y:0.0} with {rate} pictures a second, and not where it is aimed");
        }
        Faults.None(faults);
    }

    [Fact]
    public void One_press_begins_one_skill_and_whoever_lands_in_one_can_dash_again()
    {
        List<string> faults = [];
        foreach ((_, int slot, _, string name) in EachSkill())
        {
            foreach (string key in Keys)
                foreach (int held in Lets)
                    if (Begins(slot, key, held) is > 1 and var times) faults.Add($"{name}: one press of {key} for {held} frames begins {times} skills");
            if (LosesDash(slot)) faults.Add($"{name}: the first dash after a landing in it is lost");
        }
        Faults.None(faults);
    }

    /// <summary>How many skills one press begins that ends another one.</summary>
    private int Begins(int slot, string key, int held)
    {
        Clear();
        _ = Rest(slot, [new(2, 0)]);
        if (!UseUntilBroken(slot)) return 0;
        (int begun, int since) = (0, Since(Control));
        Keyboard.Feed(key, true);
        for (int frame = 0; frame < Soon; frame++)
        {
            if (frame == held) Keyboard.Feed(key, false);
            // A blow that holds him moves the beginning, too.
            bool isHeld = Pupil.Animator.animator.Speed == 0;
            Frames(1, Frame);
            if (since == Since(Control)) continue;
            since = Since(Control);
            if (!isHeld && Phase(Control) is { } now && Firsts(Control).Contains(now)) begun++;
        }
        return begun;
    }

    /// <summary>He has jumped and dashed in the air before, and stands when the skill is over.</summary>
    private bool LosesDash(int slot)
    {
        Clear();
        _ = Rest(slot, [new(2, 0)]);
        Hold(Jump, Rises);
        Hold(Dash, Flies);
        Hold(Keys[slot], Press);
        if (Phase(Control) is null) return false;
        for (int frame = 0; frame < Ends && Phase(Control) is not null; frame++) Frames(1, Frame);
        if (Phase(Control) is not null || !Pupil.IsInGround() || Pupil.CurMainStatus != MainStatus.IDLE) return false;
        Keyboard.Feed(Dash, true);
        Frames(Press, Frame);
        bool dashes = Pupil.Dash.IsDashing;
        Keyboard.Feed(Dash, false);
        return !dashes;
    }

    private static void Hold(string key, int frames)
    {
        Keyboard.Feed(key, true);
        Frames(frames, Frame);
        Keyboard.Feed(key, false);
        Frames(1, Frame);
    }

    /// <summary>Whether other keys end what he does now.</summary>
    private bool CanBreak => Phase(Control) is { } now && !BreaksAlone(now) && BrokenBy(now) is BreakBy.OtherKeys or BreakBy.AnyKey && GameLogicUpdateManager.GameFrame - Since(Control) >= BreaksFrom(now);

    private bool IsLost(int slot, string key)
    {
        Clear();
        _ = Rest(slot, [new(2, 0)]);
        WeaponStruct other = Pupil.PlayerSkills[1 - slot];
        // In the air not everybody can jump or dash.
        if (!UseUntilBroken(slot) || key is Jump or Dash && !Pupil.IsInGround()) return false;
        WeaponStruct weapon = Pupil.Slots.Weapon;
        (float left, float rounds, int hand) = (other.MagazineRemain, weapon.MagazineRemain, Pupil.WeaponCurrent);
        if (key == Moonstrike) Pupil.PlayerFSkills[hand].MagazineRemain = 1;
        Keyboard.Feed(key, true);
        Frames(Tap, Frame);
        Keyboard.Feed(key, false);
        for (int frame = 0; frame < Soon; frame++)
        {
            Frames(1, Frame);
            if (key switch { Jump => Pupil.CurMainStatus == MainStatus.JUMP, Dash => Pupil.Dash.IsDashing, Fire => weapon.MagazineRemain < rounds, Change => Pupil.WeaponCurrent != hand, Moonstrike => Pupil.CurMainStatus == MainStatus.GIGA_ATTACK, _ => Pupil.CurrentActiveSkill == 1 - slot || other.MagazineRemain < left || other.ChargeTimer.IsStarted() || other.Reload_index > 0 }) return false;
        }
        return true;
    }

    /// <summary>Uses a skill until another key would end it, if any ever does.</summary>
    private bool UseUntilBroken(int slot)
    {
        for (int frame = 0; frame < Ends && (frame <= Press + 3 || !CanBreak); frame++)
        {
            // A charge goes off with the second press.
            if (frame == 0 || frame == Again && Pupil.PlayerSkills[slot].ChargeTimer.IsStarted()) Keyboard.Feed(Keys[slot], true);
            if (frame is Press or Again + Press) Keyboard.Feed(Keys[slot], false);
            Frames(1, Frame);
        }
        return CanBreak;
    }

    /// <summary>Where the first thing flies that leaves him after he has let go of both key and stick, if that is somewhere else.</summary>
    private Vector3? Strays(int slot, int rate)
    {
        Clear();
        WeaponStruct skill = Rest(slot, [new(3, 0)]);
        if (!Control.IsAimed(slot)) return null;
        Pupil.PlayerSetting.AutoCharge = 0;
        foreach (string key in UpAndBack) Keyboard.Feed(key, true);
        Pass(Pushed, rate);
        Keyboard.Feed(Keys[slot], true);
        Pass(Holds, rate);
        if (skill.ChargeTime.Length > 1)
        {
            // The plain shot that may have left doesn't count.
            skill.LastUseTimer.SetTime(100_000);
            skill.MagazineRemain = skill.BulletData!.n_MAGAZINE;
            Pass(Charges, rate);
        }
        // Some wait for a blow.
        Control.GuardCalculate(new() { S_Direction = new(-1, 0, 0) });
        foreach (BulletBase shot in Fight.Now.Bullets.ToArray()) shot.BackToPool();
        foreach (string key in (string[])[.. UpAndBack, Keys[slot]]) Keyboard.Feed(key, false);
        (BulletBase? first, bool isLevel) = (null, false);
        for (int tick = 0; tick < Latest && first is null; tick++)
        {
            Pass(1, rate);
            isLevel |= Phase(Control) is { } now && KeepsSide(now);
            first = Fight.Now.Bullets.FirstOrDefault(shot => shot != Pupil.BulletCollider && shot.Direction != default);
        }
        Pupil.PlayerSetting.AutoCharge = 1;
        return first?.Direction is { } way && (way.X > -Aimed || way.Y < Aimed && !isLevel) ? way : null;
    }
}
