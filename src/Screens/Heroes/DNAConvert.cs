using Varno.Game.Events;

namespace Varno.Screens.Heroes;

/// <summary>Grinds shards that nobody needs; recipes are shared with what comes out.</summary>
public sealed class DNAConvert : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_DNAConvert");

    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private DNAConvertUnit itemIconRef = null!;
    [Bound] private Text totalDNACount = null!;
    [Bound] private SceneObject emptyNote = null!;

    private NetItemInfo[] _shards = [];

    public override void Setup()
    {
        _shards = [.. Player.GetListNetItemByType(ItemType.Shard).Where(item => ExtendDataHelper.Instance.ITEM_TABLE_DICT.GetValueOrDefault(item.ItemID) is { n_DNA_CONVERT: > 0, n_TYPE_X: (int)ShardType.Character })];
        totalDNACount.Value = Player.GetItemValue(VarnoConst.ITEMID_DNA_POINT).Grouped();
        emptyNote.IsOn = _shards.Length == 0;
        scrollRect.Renew(itemIconRef.SceneObject, _shards.Length);
    }

    internal void Show(CommonIconBase icon, int index) => icon.SetItemWithAmount(_shards[index].ItemID, _shards[index].Stack, OnClickUnit);

    private void OnClickUnit(int item) => UI.Open(AmountUI.Id, window => window.Setup("DNA_CONVERT", 0, Player.GetItemValue(item),
        amount => Net.Send(new TransferDNAReq { TransferDNAList = [new() { ItemID = item, ItemCount = amount }] }, answer =>
        {
            if (Exists(this)) Setup();
            RewardScreens.Show(answer.RewardEntities?.RewardList);
        }), amount => $"{Tables.GetItemName(VarnoConst.ITEMID_DNA_POINT)} ×{((long)amount * ExtendDataHelper.Instance.ITEM_TABLE_DICT[item].n_DNA_CONVERT).Grouped()}"));
}

public sealed class DNAConvertUnit : ScrollIndexCallback
{
    [Bound] private CommonIconBase icon = null!;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<DNAConvert>()?.Show(icon, idx);
}
