namespace Varno.Game;

/// <summary>What the player is congratulated on.</summary>
public sealed partial class VarnoGameManager
{
    /// <summary>Celebrates a new level, if there is one that nobody has shown yet, and calls back after it.</summary>
    public void DisplayLvPerform(Callback? callback)
    {
        if (!IsLvUp || !UI.Has(RewardScreens.LevelUp))
        {
            callback.CheckTargetToInvoke();
            return;
        }
        UI.Open(RewardScreens.LevelUp, show =>
        {
            IsLvUp = false;
            show.Play();
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYER_LEVEL_UP);
        }, callback);
    }

    /// <summary>Celebrates a new highest battle power, and tells the power in any case.</summary>
    public void DisplayPowerupPerform()
    {
        int power = PlayerHelper.Instance.GetBattlePower(), highest = VarnoPlayerLocalData.Instance.SaveData.BattlePowerMax;
        if (power > highest)
        {
            VarnoPlayerLocalData.Instance.SaveData.BattlePowerMax = power;
            if (UI.Has(RewardScreens.PowerUp))
                UI.Open(RewardScreens.PowerUp, show =>
                {
                    show.Play(power, power - highest);
                    VarnoPlayerLocalData.Instance.Save();
                });
        }
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_BATTLE_POWER, power);
    }
}
