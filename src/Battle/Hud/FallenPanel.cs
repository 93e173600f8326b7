namespace Varno.Battle;

/// <summary>Asks a fallen player whether he goes on, or tells that the stage is lost.</summary>
public sealed class FallenPanel : Component
{
    [Bound] private readonly Text fallenTitle = null!, fallenText = null!, fallenCount = null!;
    [Bound] private readonly Button riseBtn = null!, leaveBtn = null!;

    /// <summary>The next one costs nothing while the player is new, later one item.</summary>
    public void Ask()
    {
        string item = VarnoTableHelper.Instance.GetItemName(VarnoConst.ITEMID_CONTINUE);
        int owned = PlayerHelper.Instance.GetItemValue(VarnoConst.ITEMID_CONTINUE);
        bool isFree = PlayerHelper.Instance.GetLV() < VarnoConst.FREE_CONTINUE_RANK;
        Show("BATTLE_CONTINUE_TITLE", isFree ? Say("BATTLE_CONTINUE_CONTENT_FREE", VarnoConst.FREE_CONTINUE_RANK, item) : Say("BATTLE_CONTINUE_CONTENT", item));
        fallenCount.Value = isFree ? "" : Say("SHOW_ITEM_COUNT", owned);
        riseBtn.SceneObject.IsOn = true;
        // Whoever is in his very first stage can't leave it yet.
        (riseBtn.Interactable, leaveBtn.Interactable) = (isFree || owned > 0, PlayerNetManager.Instance.dicStage.Count > 0);
    }

    public void ShowLost()
    {
        Show("MISSION_FAILED_TITLE", Say("MISSION_FAILED_TIP"));
        fallenCount.Value = "";
        riseBtn.SceneObject.IsOn = false;
        leaveBtn.Interactable = true;
    }

    /// <summary>One answer is enough.</summary>
    public void Close() => SceneObject.IsOn = false;
    public void Wait() => (riseBtn.Interactable, leaveBtn.Interactable) = (false, false);

    private void Show(string title, string text)
    {
        SceneObject.IsOn = true;
        (fallenTitle.Value, fallenText.Value) = (Say(title), text);
    }

    private static string Say(string key, params object[] values) => LocalizationManager.Instance.GetStr(key, values);
}
