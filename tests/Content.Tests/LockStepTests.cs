using System.Globalization;
using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Rooms;

namespace Varno.Content.Tests;

/// <summary>Games stutter and hang in the middle of a duel, lines break, and the server hangs: both players wait for each other, and nobody gains by it.</summary>
[Trait("takes", "long")]
public sealed class LockStepTests : SharedGame
{
    /// <summary>Seconds in which one may fight while the other one can't.</summary>
    private const float Longest = 1.7f;

    private float _alone;

    private static bool IsPaused => VarnoGameManager.Instance.IsGamePause;
    private bool IsGuestHeld => Other!.Now.State.Split(' ')[0].EndsWith("-held", StringComparison.Ordinal);

    /// <summary>What the duel's clock says.</summary>
    private static float Left
    {
        get
        {
            var state = new StateText();
            ((PvpBarUI)UI.Find(RoomScreens.DuelBar)!).Pass(state);
            return float.Parse(state.ToString().Split(';')[2], CultureInfo.InvariantCulture);
        }
    }

    /// <summary>Frames that take a while: lines go by threads of their own, and the machine may be busy.</summary>
    private void Pass(float seconds, bool isGuestHung = false)
    {
        for (; seconds > 0; seconds -= 1 / 60f)
        {
            if (isGuestHung) Frames();
            else PlayOn(1 / 60f);
            if (IsPaused != (isGuestHung || IsGuestHeld)) _alone += 1 / 60f;
            Thread.Sleep(3);
        }
    }

    /// <summary>The guest's game does nothing, and then sees that time has passed.</summary>
    private void Stall(float seconds)
    {
        Pass(seconds, isGuestHung: true);
        Other!.Say(FormattableString.Invariant($"stall {seconds}"));
    }

    private void Hang(float seconds)
    {
        Lines.IsStuck = true;
        Pass(seconds);
        Lines.IsStuck = false;
    }

    private void Begin(float delay)
    {
        Meet(Courtyard);
        Lines.Delay = delay;
        PlayOn(3);
    }

    [Fact]
    public void Nobody_gains_by_a_break()
    {
        Begin(delay: .04f);
        foreach ((string what, float lasts, Action breaks) in new (string, float, Action)[]
        {
            ("a stutter", 2, () => Stall(.4f)), ("a game hangs", 2, () => Stall(2)), ("a game hangs for longer", 2, () => Stall(5)),
            ("the guest's line breaks", 5, () => Lines.Cut(Guest)), ("the host's line breaks", 5, () => Lines.Cut(Host)),
            ("the server hangs", 2, () => Hang(5)), ("the server hangs for so long that the lines are given up", 5, () => Hang(15)),
        })
        {
            int ticks = GameLogicUpdateManager.GameFrame;
            (_alone, float left) = (0, Left);
            breaks();
            for (float waited = 0; IsPaused || IsGuestHeld || waited == 0; waited += .1f)
            {
                Assert.True(waited <= lasts, $"{what}: here {FightState.Now()}, there {Other!.Now.State}");
                Pass(.1f);
            }
            Pass(1);
            float played = (GameLogicUpdateManager.GameFrame - ticks) * GameLogicUpdateManager.m_fFrameLen;
            Assert.True(_alone < Longest && MathF.Abs(left - Left - played) < 1, $"{what}: one has fought alone for {_alone} s, the clock has gone on by {left - Left} s, and the fight by {played} s");
            Pass(2);
        }
    }

    [Fact]
    public void Nobody_waits_for_ever()
    {
        Begin(delay: .04f);
        Stall(30);
        Assert.False(IsPaused);
        Assert.InRange(_alone, 8, 13);
        AssertTogether();
    }
}
