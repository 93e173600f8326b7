namespace Varno.Battle;

/// <summary>One that waits for heroes also looks after whoever gets on late, steps off on its way, or has missed it.</summary>
internal sealed partial class Lift
{
    /// <summary>How near to its home somebody waits for it, beside, below and above it, how high above it a rider may jump, and the seconds after which it turns back.</summary>
    private const float Waits = 4, Jumping = 3, Missed = 1, Sole = 0.2f;
    /// <summary>How long one that rises stands still for whoever has stepped off it into a niche, how far into it, and how far below its floor he may be.</summary>
    private const float Patience = 6, Niche = 2.5f, Lower = 1.7f;

    private float _missed, _aboard, _held;

    private void LookBack()
    {
        if (!Is(LiftMarks.ComesBack) || !StageUpdate.bIsHost || !IsMissed()) return;
        TurnBack();
        Map.TellEvent("");
    }

    /// <summary>Its own way home; after that only the empty one follows that every loop has.</summary>
    private int WayHome => _legs.Count - 2;

    /// <summary>Nobody is on it, and somebody has stood for a moment where it began.</summary>
    private bool IsMissed()
    {
        _missed = (_leg < WayHome || _leg == WayHome && !_isOnWay) && IsAwaited(HeroMovement.Width) ? _missed + Step : 0;
        return _missed > Missed;
    }

    /// <summary>Nobody is on it, or so near beside it, and somebody is where it began.</summary>
    private bool IsAwaited(float beside)
    {
        Bounds box = _riders.Box();
        Vector3 home = _home - Map.Transform.Position;
        // Whoever is so high above one that rises may have stepped off it there.
        float above = _legs[0].To.Y > _home.Y ? Jumping : Waits + Sole;
        return !IsAnybody(box.Min, box.Max, beside, Jumping) && IsAnybody(box.Min + home - new Vector3(0, Waits, 0), box.Max + home, Waits, above);
    }

    /// <summary>On its way up nobody is on it, and somebody stands beside it, to whom it would else only come back from the top. To whoever stands higher it still comes.</summary>
    private bool IsHolding()
    {
        bool isLeft = Is(LiftMarks.ComesBack) && _isOnWay && _leg < WayHome && _legs[_leg].To.Y > _from.Y && _riders.Box() is var box
            && !IsAnybody(box.Min, box.Max, 0, Jumping) && !IsAtEdge() && IsAnybody(new(box.Min.X, box.Max.Y - Lower, 0), box.Max, Niche, 0);
        _held = isLeft ? _held + Step : 0;
        return _held > 0 && _held <= Patience;
    }

    /// <summary>Somebody stands on its very edge, with one foot, and with nothing below his middle. Whoever has the other foot on the street is only about to get on, and would fall behind it.</summary>
    private bool IsAtEdge()
    {
        Bounds box = _riders.Box();
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (hero is { bIsNpcCpy: false, Hp: > 0, Legs.Collisions.below: true } && IsWithin(hero, box.Min, box.Max, HeroMovement.Width / 2, Sole)
                && !Street.Below(hero.Transform.Position, 2 * Sole, Sole).Found) return true;
        return false;
    }

    /// <summary>It is about to sink, and whoever is on it has one foot on the street still, which would keep him up there.</summary>
    private bool IsHeldBack()
    {
        if (_legs[0].To.Y >= _home.Y) return false;
        Bounds box = _riders.Box();
        bool isHeld = false;
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            if (hero is not { bIsNpcCpy: false, Hp: > 0 } || !IsWithin(hero, box.Min, box.Max, 0, Jumping)) continue;
            if (!_riders.StandsBeside(hero.Legs)) return false;
            isHeld = true;
        }
        return isHeld;
    }

    /// <summary>Whoever gets on shortly before it goes home has its whole rest to get off, as if he had come with it.</summary>
    private bool IsJustBoarded => _aboard > 0 && _aboard <= _legs[_leg].Rest;

    /// <summary>For how long somebody has been on it where it rests before it goes home.</summary>
    private void CountAboard() => _aboard = Is(LiftMarks.ComesBack) && _leg == WayHome && !_isOnWay && _riders.Box() is var box && IsAnybody(box.Min, box.Max, 0, Jumping) ? _aboard + Step : 0;

    private static bool IsAnybody(Vector3 min, Vector3 max, float beside, float above)
    {
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (hero is { bIsNpcCpy: false, Hp: > 0 } && IsWithin(hero, min, max, beside, above)) return true;
        return false;
    }

    private static bool IsWithin(VarnoCharacter hero, Vector3 min, Vector3 max, float beside, float above) =>
        hero.Transform.Position is var at && at.X > min.X - beside && at.X < max.X + beside && at.Y > min.Y && at.Y < max.Y + above;

    private bool CarriesMe => StageUpdate.GetMainPlayerVC() is { Hp: > 0 } me && _riders.Box() is var box && IsWithin(me, box.Min, box.Max, HeroMovement.Width, Jumping);

    private void TurnBack()
    {
        (_leg, _isOnWay, _missed) = (WayHome, false, 0);
        Map.Start(0);
    }

    public override void Hear(string[] what)
    {
        if (Is(LiftMarks.ComesBack) && Map.IsRunning) TurnBack();
    }
}
