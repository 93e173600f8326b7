using System.Runtime.CompilerServices;
using Varno.Battle;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>What a player's hands do counts, however short it is, and however late the skill acts.</summary>
[Trait("takes", "long")]
public sealed class HandTests : HeroLawFixture
{
    private const string Jump = "S", Dash = "D", Fire = "A", Change = "R", Moonstrike = "F";
    private const float Frame = 1 / 60f, Aimed = 0.5f;
    /// <summary>In frames: a tap, a usual press, and the time in which something must come of a key.</summary>
    private const int Tap = 2, Press = 9, Again = 60, Soon = 24, Ends = 240;
    /// <summary>In ticks: until a stick counts, a full charge, a press, and the latest shot.</summary>
    private const int Slow = 30, Fast = 144, Pushed = 8, Charges = 70, Holds = 4, Latest = 40;
    private static readonly string[] UpAndBack = ["Keypad4", "Keypad8"];

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_now")] private static extern ref SkillPhase? Phase(HeroController hero);
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_since")] private static extern ref int Since(HeroController hero);
    [UnsafeAccessor(UnsafeAccessorKind.Field)] private static extern ref int BreaksFrom(SkillPhase phase);
    [UnsafeAccessor(UnsafeAccessorKind.Field)] private static extern ref BreakBy BrokenBy(SkillPhase phase);
    [UnsafeAccessor(UnsafeAccessorKind.Field)] private static extern ref bool KeepsSide(SkillPhase phase);

    /// <summary>By a skill's row: why the other one can't follow at once.</summary>
    private static readonly Dictionary<int, string> HasToWait = new() { [23001] = "Stopp isn't back", [23011] = "nor is he here" };

    /// <summary>With a full gauge something bursts around him before he throws.</summary>
    private const int Furious = 22511;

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
                if (skill.n_ID != Furious && Strays(slot, rate) is { } way) faults.Add($"{name}: flies to {way.X:0.0},{way.Y:0.0} with {rate} pictures a second, and not where it is aimed");
        }
        Faults.None(faults);
    }

    /// <summary>Whether other keys end what he does now.</summary>
    private bool CanBreak => Phase(Control) is { } now && BrokenBy(now) is BreakBy.OtherKeys or BreakBy.AnyKey && GameLogicUpdateManager.GameFrame - Since(Control) >= BreaksFrom(now);

    private bool IsLost(int slot, string key)
    {
        Clear();
        WeaponStruct skill = Rest(slot, [new(2, 0)]), other = Pupil.PlayerSkills[1 - slot];
        for (int frame = 0; frame < Ends && (frame <= Press + 3 || !CanBreak); frame++)
        {
            // A charge goes off with the second press.
            if (frame == 0 || frame == Again && skill.ChargeTimer.IsStarted()) Keyboard.Feed(Keys[slot], true);
            if (frame is Press or Again + Press) Keyboard.Feed(Keys[slot], false);
            Frames(1, Frame);
        }
        // In the air not everybody can jump or dash.
        if (!CanBreak || key is Jump or Dash && !Pupil.IsInGround()) return false;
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
