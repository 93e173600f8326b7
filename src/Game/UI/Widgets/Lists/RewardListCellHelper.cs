namespace Varno.Game;

/// <summary>A row in a list of rewards: the item, how many there may be, and a word about it. A tap tells more.</summary>
public sealed class RewardListCellHelper : Component
{
    [Bound] private ImageSpriteSwitcher _imageBGSwitcher = null!, _imageXSwitcher = null!;
    [Bound] private Text _textItemName = null!, _textItemSet = null!;
    [Bound] private CommonIconBase _rewardIcon = null!;

    public void Setup(int itemId, int amountMin, int amountMax, int background, int mark, string text)
    {
        SetItemName(itemId);
        SetBackground(background, mark);
        _textItemSet.Value = text;
        CommonUIHelper.SetCommonIcon(_rewardIcon, itemId, amountMin, amountMax, ItemDetails.Show);
    }

    public void SetItemName(int itemId) => SetItemName(Tables.GetItemName(itemId));
    public void SetItemName(string name) => _textItemName.Value = name;

    public void SetBackground(int background, int mark)
    {
        _imageBGSwitcher.ChangeImage(background);
        _imageXSwitcher.ChangeImage(mark);
    }
}
