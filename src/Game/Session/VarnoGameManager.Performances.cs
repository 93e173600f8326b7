namespace Varno.Game;

/// <summary>What the player is congratulated on. Only one such popup shows at a time; the others wait for its end.</summary>
public sealed partial class VarnoGameManager
{
    private readonly Queue<Action> _praises = new();
    private bool _isPraising;
    private VarnoUIBase? _praise;

    /// <summary>Celebrates a new level, if there is one that nobody has shown yet, and calls back after it.</summary>
    public void DisplayLvPerform(Callback? callback)
    {
        if (!IsLvUp || !UI.Has(RewardScreens.LevelUp))
        {
            callback.CheckTargetToInvoke();
            return;
        }
        Praise(() =>
        {
            // Another screen may have asked for the same level.
            if (!IsLvUp) callback.CheckTargetToInvoke();
            else Open(RewardScreens.LevelUp, show =>
            {
                IsLvUp = false;
                show.Play();
                GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYER_LEVEL_UP);
            }, callback);
        });
    }

    /// <summary>Celebrates a new highest battle power, and tells the power in any case.</summary>
    public void DisplayPowerupPerform()
    {
        int power = Player.GetBattlePower();
        // What the player began with is no rise.
        if (Save.BattlePowerMax == 0) Save.BattlePowerMax = power;
        if (power > Save.BattlePowerMax && UI.Has(RewardScreens.PowerUp)) Praise(ShowPower);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_BATTLE_POWER, power);
    }

    /// <summary>Whatever was gained while another popup showed comes in one sum.</summary>
    private void ShowPower()
    {
        int power = Player.GetBattlePower(), highest = Save.BattlePowerMax;
        if (power <= highest) return;
        Save.BattlePowerMax = power;
        VarnoPlayerLocalData.Instance.Save();
        Open(RewardScreens.PowerUp, show => show.Play(power, power - highest), null);
    }

    private void Praise(Action show)
    {
        _praises.Enqueue(show);
        // One that was thrown away with all other screens never tells its end.
        if (_isPraising && !EngineObject.Exists(_praise) && !UIManager.Instance.bLockTutorial) _isPraising = false;
        NextPraise();
    }

    private void NextPraise()
    {
        while (!_isPraising && _praises.TryDequeue(out Action? next)) next();
    }

    private void Open<T>(ScreenId<T> screen, Action<T> play, Callback? ended) where T : class
    {
        (_isPraising, _praise) = (true, null);
        UI.Open(screen, show =>
        {
            _praise = show as VarnoUIBase;
            play(show);
        }, () =>
        {
            _isPraising = false;
            try { ended.CheckTargetToInvoke(); }
            finally { NextPraise(); }
        });
    }
}
