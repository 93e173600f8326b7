using System.Globalization;

namespace Varno.Battle;

/// <summary>Getting up in company: whoever lies on the ground asks the others once a second, and each of them allows one rise in three. Who leads waits for no answer that doesn't come.</summary>
public sealed class Revivals(BattleInfoUI hud)
{
    /// <summary>What a rise costs.</summary>
    public enum Price { Patience = 0, Item = 1 }

    private const int Asked = 0;
    private const float Every = 1, Apart = 3, LongestWait = 3;

    private readonly Dictionary<string, double> _allowed = [];
    private Routine? _asks;

    /// <summary>Somebody is on his way up.</summary>
    public bool Any => _allowed.Count > 0;

    /// <summary>The answer to somebody. A second request so soon is the first one again.</summary>
    public bool Allows(string player, bool isLost)
    {
        if (isLost || _allowed.TryGetValue(player, out double last) && GameTime.RealNow - last <= Apart) return false;
        _allowed[player] = GameTime.RealNow;
        return true;
    }

    public void Forget(string player) => _allowed.Remove(player);

    public void Ask(Price price)
    {
        Stop();
        Wanted = price;
        _asks = hud.StartRoutine(AskOn(price));
    }

    public void Stop()
    {
        Wanted = null;
        hud.StopRoutine(_asks);
    }

    /// <summary>What the local player has asked for, as long as nobody has answered.</summary>
    public Price? Wanted { get; private set; }

    private static bool OthersPlay(VarnoCharacter own)
    {
        VarnoBattleServerManager room = VarnoBattleServerManager.Instance;
        return Fight.Now.Players.Exists(p => p != own && !p.bIsNpcCpy && room.CheckPlayerIsInGame(p.sPlayerID) && !room.CheckPlayerPause(p.sPlayerID));
    }

    private IEnumerator<Wait?> AskOn(Price price)
    {
        if (StageUpdate.GetMainPlayerVC() is not { } hero) yield break;
        double began = GameTime.RealNow;
        for (float since = Every; EngineObject.Exists(hero) && hero.Hp < 1; since += GameTime.RealDelta)
        {
            if (Outcome.IsWon)
            {
                StageSyncEventClass.RiseForAll(Price.Patience);
                yield break;
            }
            if (StageUpdate.bIsHost && (!OthersPlay(hero) || GameTime.RealNow - began > LongestWait))
            {
                if (price == Price.Item) hud.PayAndRise(hud.ShowContinueSelect, () => StageSyncEventClass.RiseForAll(price));
                else StageSyncEventClass.RiseForAll(price);
                yield break;
            }
            if (since >= Every)
            {
                since = 0;
                StageUpdate.Tell(StageWord.Reborn, string.Create(CultureInfo.InvariantCulture, $"{hero.sPlayerID},{Asked},{(int)price}"), evenAsGuest: true);
            }
            yield return null;
        }
    }
}
