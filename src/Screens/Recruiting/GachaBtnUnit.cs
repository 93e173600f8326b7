namespace Varno.Screens.Recruiting;

/// <summary>A button that opens a kiln or turns a wheel, with its price.</summary>
public sealed class GachaBtnUnit : Component
{
    [Bound] private Image iconCost = null!;
    [Bound] private Text textCost = null!, textBtn = null!;
    [Bound] private Text groupTip = null!;

    private GACHALIST_TABLE? gachaListTable;

    public void Setup(GACHALIST_TABLE row)
    {
        gachaListTable = row;
        textBtn.Key = row.w_BUTTON_TEXT;
        (groupTip.Key, groupTip.Value) = row.w_BUTTON_TIP.IsNullString() ? ("", "") : (row.w_BUTTON_TIP, Texts.GetStr(row.w_BUTTON_TIP));
        bool costs = row.n_COIN_MOUNT > 0 && Tables.GetItem(row.n_COIN_ID, out _);
        iconCost.SceneObject.IsOn = costs;
        textCost.Value = costs ? row.n_COIN_MOUNT.Grouped() : "";
        iconCost.ShowItem(row.n_COIN_ID);
        // Without a price the words have the middle of the button.
        if (!costs) textBtn.RectTransform.OffsetMax = textBtn.RectTransform.OffsetMax with { X = -textBtn.RectTransform.OffsetMin.X };
    }

    public void OnClickGacha()
    {
        if (gachaListTable is { } row) GachaConfirmUI.Ask(row);
    }
}
