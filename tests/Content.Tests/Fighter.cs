using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Somebody who fights a Warden with the keys of a player. He always shoots, and uses no skill unless he is told to.</summary>
internal sealed class Fighter(VarnoCharacter hero, EnemyControllerBase warden, float left, float right, Fighter.Way way, int seed = 1)
{
    /// <summary>He stands where the fight began; he runs to and fro and jumps over whoever comes near, with hands that don't always do as they are told; he sees what comes and gets out of the way.</summary>
    public enum Way { Stands, Runs, Learns }

    private const int Press = 25, Hold = 22, Turns = 10, Lesson = 200, Tap = 3;
    private const float End = 2, Near = 4, Step = 0.02f;

    private static readonly string[] SkillKeys = ["Q", "E"];

    private readonly ClumsyHands _hands = new(seed);
    private readonly Learner _learner = new(hero, warden, left, right) { Hunts = true };
    private int _tick, _side = 1, _stuck;
    private float _was;

    /// <summary>He presses the keys of both skills as often as he can, unless he stands.</summary>
    public bool UsesSkills { get; init; }

    /// <summary>Holds the keys for the next tick.</summary>
    public void Go()
    {
        float x = hero.Transform.Position.X, him = warden.Transform.Position.X - x;
        if (way == Way.Stands)
        {
            bool turns = him > 0 != (int)hero.direction > 0 && _tick % Turns == 0;
            Keyboard.Feed("Right", turns && him > 0);
            Keyboard.Feed("Left", turns && him <= 0);
        }
        else if (way == Way.Runs)
        {
            _stuck = MathF.Abs(x - _was) < Step ? _stuck + 1 : 0;
            _was = x;
            if (x < left + End || x > right - End) _side = x < left + End ? 1 : -1;
            // Something of the Warden's stands in his way.
            else if (_stuck == Turns)
            {
                _side = -_side;
                _stuck = 0;
            }
            (int side, bool jumps) = _hands.Press(_tick, _side, him * _side is > 0 and < Near);
            Keyboard.Feed("Right", side > 0);
            Keyboard.Feed("Left", side < 0);
            Keyboard.Feed("S", jumps);
        }
        else
        {
            if (_tick % Lesson == 0) _learner.Begin();
            _learner.Go();
        }
        Keyboard.Feed("A", ++_tick % Press < Hold);
        if (!UsesSkills || way == Way.Stands) return;
        for (int i = 0; i < SkillKeys.Length; i++) Keyboard.Feed(SkillKeys[i], (_tick + i * Tap) % (2 * Tap * SkillKeys.Length) < Tap);
    }
}
