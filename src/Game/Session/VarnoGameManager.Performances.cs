using Varno.Game.Events;

namespace Varno.Game;

/// <summary>What the player is congratulated on.</summary>
public sealed partial class VarnoGameManager
{
    /// <summary>Celebrates a new level, if there is one that nobody has shown yet, and calls back after it.</summary>
    public void DisplayLvPerform(Callback? callback)
    {
        if (!IsLvUp || !UIManager.HasScreen("UI_lvup"))
        {
            callback.CheckTargetToInvoke();
            return;
        }
        UIManager.Instance.LoadUI<VarnoUIBase>("UI_lvup", ui =>
        {
            ui.closeCB += callback;
            ui.CloseSE = SystemSE.WINDOW_CLOSE;
            IsLvUp = false;
            ((ILvupScreen)ui).Play();
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYER_LEVEL_UP);
        });
    }

    /// <summary>Celebrates a new highest battle power, and tells the power in any case.</summary>
    public void DisplayPowerupPerform()
    {
        int power = PlayerHelper.Instance.GetBattlePower(), highest = VarnoPlayerLocalData.Instance.SaveData.BattlePowerMax;
        if (power > highest)
        {
            VarnoPlayerLocalData.Instance.SaveData.BattlePowerMax = power;
            if (UIManager.HasScreen("UI_powerup"))
                UIManager.Instance.LoadUI<VarnoUIBase>("UI_powerup", ui =>
                {
                    ((IPowerupScreen)ui).Play(power, power - highest);
                    VarnoPlayerLocalData.Instance.Save();
                });
        }
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_BATTLE_POWER, power);
    }
}
