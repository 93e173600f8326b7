namespace Varno.Game.Stages;

/// <summary>What the rest of the game asks of a battle. `StageBattle` in src/Battle answers; without that assembly no battle ever runs.</summary>
public interface IBattle
{
    /// <summary>The battle's side of this door.</summary>
    public static IBattle Current => _current ??=
        ComponentTypes.Find("StageBattle", typeof(IBattle)) is { } type ? (IBattle)Activator.CreateInstance(type)! : new NoBattle();
    private static IBattle? _current;
    static IBattle() => Statics.OnReset(() => _current = null);

    /// <summary>A stage is being played.</summary>
    bool IsRunning => false;
    /// <summary>The local player's hero; none outside a stage.</summary>
    Transform? Player => null;
    /// <summary>A boss is in the stage.</summary>
    bool HasBoss => false;

    /// <summary>Begins to listen to what stages and their players tell; once, at the start of the game.</summary>
    void Init() { }
    /// <summary>A player's hero and his health; none while he isn't there.</summary>
    (int Hero, int Hp, int MaxHp)? Find(string player) => null;

    /// <summary>Freezes or frees every figure and effect of the stage.</summary>
    void Freeze(bool frozen) { }
    /// <summary>The stage plays.</summary>
    bool IsReady => false;
    /// <summary>The stage has ended; its result is on the way, or read already.</summary>
    bool IsOver => false;
    /// <summary>The link is back: catches up with what the others have done meanwhile.</summary>
    void Rejoin() { }
    /// <summary>A player comes who wasn't there when the others began.</summary>
    void Welcome(string player) { }
    /// <summary>Nobody waits any more for a player who has left.</summary>
    void GoOnWithout(string player) { }
    /// <summary>The others hear that this player goes, and won't come back.</summary>
    void SayGoodbye() { }
    /// <summary>Ends the battle as lost and says so, unless it has ended already.</summary>
    void Leave() { }

    /// <summary>Another scene begins: what counted for the old one is forgotten.</summary>
    void OnChangeScene() { }
    /// <summary>The old scene is covered: its fighters can go.</summary>
    void Clear() { }
    /// <summary>The new scene is there.</summary>
    void OnSceneReady(bool isBattle) { }
}

internal sealed class NoBattle : IBattle;
