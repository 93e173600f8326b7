namespace Varno.Battle;

// Most bosses fall from the sky. Some have thought of something better.
public abstract partial class BossController
{
    /// <summary>Until he moves nobody knows how strong he is.</summary>
    private bool _hidesHealth;

    /// <summary>The stage wants to see him, or fights without that.</summary>
    protected bool IsCalled => _shown is not null || _stands || _isFree;

    /// <summary>He stands there for all to see.</summary>
    protected bool HasCome => _stands;

    /// <summary>
    /// He comes in a way of his own. This phase takes the place of fall and landing; whatever it leads to must take no longer than they do, and end with phase 2, in which he is seen.
    /// Whoever comes late finds him in the fight: <see cref="StartFight"/> shows whatever the entrance has hidden.
    /// </summary>
    /// <param name="above">So high above his place it begins, and nothing pulls him down.</param>
    protected Phase EntersBy<S>(S debut, string clip = "idle_loop", float above = 0) where S : struct, Enum
    {
        ComesFrom = above;
        Phase first = On(debut, clip).Enter(() => Motion.IgnoreGravity |= above > 0);
        first.Then(2);
        return first;
    }

    /// <summary>He has been there all along, in a pose of his own, and moves when the stage wants to see him. "waits" behind his name in the stage brings him there from its start.</summary>
    protected Phase EntersWaiting<S>(S debut, string pose = "idle_loop", string moves = "debut") where S : struct, Enum
    {
        EntersBy(debut, pose).Enter(() => BattleInfoUI.Instance?.SetHiddenBossBar(_hidesHealth = true)).Until(() => IsCalled).Then(1);
        On(debut, 3).Then(StartFight);
        Phase wakes = On(debut, 1, moves);
        wakes.Then(2);
        return wakes;
    }

    /// <summary>His entrance is over, or was cut short.</summary>
    protected virtual void StartFight()
    {
        Body(BodySlot);
        Go(0, 0);
    }
}
