using Varno.Game.Friends;

namespace Varno.Game;

/// <summary>The choice of signs and portraits, as the signs in it see it.</summary>
public interface IPlayerCustomizeScreen
{
    bool CheckSignFlag(int signID);
    int GetCurrentSelectedSignID();
    void SetCurrentSelectedSignID(int signID);
}

/// <summary>The sign beside a player's name.</summary>
public sealed class CommonSignBase : Component
{
    [Bound] private SceneObject SignRoot = null!;
    [Bound] private Text SignText = null!;
    [Bound] private Image SignImage = null!, BaseImage = null!;
    [Bound(Optional = true)] private Image? NewImage, SelectedFrameImage, UsedImage, UsedFrameImage;

    private IPlayerCustomizeScreen? parentPlayerCustomizeUI;
    private string _askedFor = "";
    private int id;
    private bool bShowSelected;

    private static int Worn => Net.playerInfo.netPlayerInfo?.TitleID ?? 0;

    /// <summary>One of the signs to choose from.</summary>
    public void Setup(int signID, bool show, bool showFrame)
    {
        if (!Data.CUSTOMIZE_TABLE_DICT.TryGetValue(signID, out CUSTOMIZE_TABLE? row)) return;
        parentPlayerCustomizeUI ??= SceneObject.GetAbove<IPlayerCustomizeScreen>(includeOff: true);
        (bShowSelected, id) = (showFrame, signID);
        if (parentPlayerCustomizeUI is null) return;
        bool owned = parentPlayerCustomizeUI.CheckSignFlag(signID);
        SignRoot.IsOn = true;
        BaseImage.Show(false);
        UsedImage.Show(show && signID == Worn);
        NewImage.Show(show && Net.dicItem.ContainsKey(row.n_GET_VALUE1) && !Save.HashSignShowNewHint.Contains(signID));
        ShowSign(row);
        // What it says stays a surprise.
        SignImage.IsUnfired = !owned;
        if (!owned) SignText.Value = "";
    }

    /// <summary>The sign that a player wears.</summary>
    public void SetupSign(int signID)
    {
        id = signID;
        if (!Data.CUSTOMIZE_TABLE_DICT.TryGetValue(signID, out CUSTOMIZE_TABLE? row))
        {
            SignRoot.IsOn = false;
            BaseImage.Show(signID > 0);
            return;
        }
        if (signID <= 0 || !Tables.GetItem(row.n_GET_VALUE1, out _)) return;
        SignRoot.IsOn = true;
        SignImage.IsUnfired = false;
        BaseImage.Show(false);
        NewImage.Show(false);
        UsedImage.Show(false);
        ShowSign(row);
    }

    /// <summary>Asks the community server which sign a player wears.</summary>
    public void SetupSignFromHUD(string playerId)
    {
        StopAsking();
        SignRoot.IsOn = false;
        BaseImage.Show(false);
        _askedFor = playerId;
        SignalDispatcher.Instance.AddHandler(CC.RSGetPlayerHUD, TakeSummary);
        CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQGetPlayerHUD(playerId));
    }

    /// <summary>Whole lists of players ask at the same time, so only the answer about this one counts.</summary>
    private void TakeSummary(object? message)
    {
        if (message is not RSGetPlayerHUD answer || !JsonHelper.TryDeserialize(answer.PlayerHUD, out SocketPlayerHUD? player) || player.m_PlayerId != _askedFor) return;
        StopAsking();
        SocketHelper.Instance.UpdateHUD(player.m_PlayerId, player);
        if (player.m_TitleNumber > 0) SetupSign(player.m_TitleNumber);
    }

    private void StopAsking()
    {
        if (_askedFor.Length > 0) SignalDispatcher.Instance.RemoveHandler(CC.RSGetPlayerHUD, TakeSummary);
        _askedFor = "";
    }

    protected override void OnRemoved() => StopAsking();

    private void ShowSign(CUSTOMIZE_TABLE row)
    {
        SignText.Value = Tables.GetItem(row.n_GET_VALUE1, out ITEM_TABLE? item) && item.n_TYPE_X == 1 ? Tables.GetItemName(item.n_ID) : "";
        int wanted = id;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(AssetBundleScriptableObject.Instance.GetIconSign(row.s_ICON), row.s_ICON, sprite =>
        {
            if (sprite is not null && Exists(this) && id == wanted) SignImage.Sprite = sprite;
        });
    }

    protected override void OnFrame()
    {
        if (!bShowSelected || parentPlayerCustomizeUI is null) return;
        int selected = parentPlayerCustomizeUI.GetCurrentSelectedSignID(), worn = Worn;
        SelectedFrameImage.Show(selected == id);
        if (worn != 0) UsedFrameImage.Show(id == worn && selected != worn);
    }

    public void OnClick() => parentPlayerCustomizeUI?.SetCurrentSelectedSignID(id);
}
