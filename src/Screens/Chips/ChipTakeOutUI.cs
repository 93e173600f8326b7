using Varno.Screens.Weapons;

namespace Varno.Screens.Chips;

/// <summary>Takes experience, stars and analysis out of a chip, for one fee.</summary>
public sealed class ChipTakeOutUI : TakeOutUI
{
    public static readonly ScreenId<ChipTakeOutUI> Id = new("UI_ChipTakeOut");

    private NetChipInfo _chip = null!;
    private DISC_TABLE _row = null!;

    public void Setup(NetChipInfo chip, DISC_TABLE row)
    {
        (_chip, _row) = (chip, row);
        Begin();
    }

    protected override (Dictionary<int, int> Items, int Crystals) Reckon(int chosen) =>
        (ChipGrowth.TakeOut((ChipGrowth.Part)chosen, _row, _chip, Data.STAR_TABLE_DICT, Data.MATERIAL_TABLE_DICT, Tables.GetItem(VarnoConst.ITEMID_DISC_TAKEOUT, out ITEM_TABLE? item) ? item : null), VarnoConst.TAKEOUT_COST);

    protected override void Send(int chosen, Action<NetRewardsEntity?> back) =>
        Net.Send(new ChipResetReq { ChipID = _row.n_ID, ResetType = (sbyte)chosen }, answer => back(answer.RewardEntities));
}
