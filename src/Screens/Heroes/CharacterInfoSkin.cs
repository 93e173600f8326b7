using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>The looks of a hero: tried on by a click, bought once, worn as one likes.</summary>
public sealed class CharacterInfoSkin : ShowcasePage<CharacterInfoUI>
{
    /// <summary>The look that a hero came with, as the icons call it.</summary>
    private const int First = -1;

    [Bound] private LoopScroll m_scrollView = null!;
    [Bound] private LookCell lookCell = null!;
    [Bound] private PanelValueInfoHelper[] bonus = [];
    [Bound] private SceneObject m_unlockInfoPanel = null!, bonusPanel = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private Button m_btnEquip = null!, m_btnUnlock = null!;

    private SKIN_TABLE[] _looks = [];
    private int _filled, _tried;
    /// <summary>The looks that the player had seen before this visit.</summary>
    private HashSet<int> _known = [];

    private SKIN_TABLE? Tried => _looks.FirstOrDefault(look => look.n_ID == _tried);
    private int Worn => Screen.Own?.netInfo!.Skin ?? 0;
    private static bool TakesCrystals(SKIN_TABLE? look) => look?.n_UNLOCK_ID is { } item && (item == VarnoConst.ITEMID_FREE_JEWEL || item == VarnoConst.ITEMID_JEWEL);

    public override void Forget() => _filled = 0;

    public override void Refresh()
    {
        if (_filled != Screen.Shown)
        {
            (_filled, _tried) = (Screen.Shown, Worn);
            _known = Save.LooksSeen;
            _looks = [.. Data.SKIN_TABLE_DICT.Values.Where(look => look.n_MAINID == Screen.Shown)];
            m_scrollView.Fill(lookCell.SceneObject, _looks.Length + 1);
            if (Screen.Own is not null) Remember();
        }
        else m_scrollView.Refresh();
        Screen.TryOn(_tried);
        SKIN_TABLE? tried = Tried;
        bool isOwned = tried is null || Screen.Own?.netSkinList.Contains(tried.n_ID) == true;
        bonusPanel.IsOn = tried is not null;
        (string Key, int Value)[] values = [("STATUS_HEALTH", tried?.n_HP ?? 0), ("STATUS_ATTACK", tried?.n_ATK ?? 0), ("STATUS_DEFENCE", tried?.n_DEF ?? 0)];
        foreach ((PanelValueInfoHelper row, (string key, int value)) in bonus.Zip(values)) row.Setup(Texts.GetStr(key), $"+{value.Grouped()}");
        m_unlockInfoPanel.IsOn = Screen.Own is not null && !isOwned;
        (m_btnEquip.SceneObject.IsOn, m_btnEquip.Interactable) = (Screen.Own is not null && isOwned, _tried != Worn);
        // Crystals may be bought, so their button always answers.
        if (m_unlockInfoPanel.IsOn) m_btnUnlock.Interactable = cost.Show([(tried!.n_UNLOCK_ID, tried.n_UNLOCK_COUNT)]) || TakesCrystals(tried);
    }

    /// <summary>Crystals are always there for something: who has seen what they could buy here isn't told again.</summary>
    private void Remember()
    {
        Save.LooksSeen = [.. Save.LooksSeen, .. _looks.Where(CommonIconBase.IsSkinUnlockable).Select(look => look.n_ID)];
        CharacterHelper.Instance.Look(Screen.Shown);
    }

    internal void Show(CommonIconBase icon, int index)
    {
        CharacterInfo hero = Screen.Own ?? new() { netInfo = new() { CharacterID = Screen.Shown } };
        icon.SetupSkin(hero, hero.netInfo!, index == 0 ? First : _looks[index - 1].n_ID, index, TryOn);
        if (Screen.Own is null || index > 0 && TakesCrystals(_looks[index - 1]) && _known.Contains(_looks[index - 1].n_ID)) icon.EnableRedDot(false);
    }

    internal bool IsTried(int index) => (index == 0 ? 0 : _looks[index - 1].n_ID) == _tried;

    private void TryOn(int index)
    {
        _tried = index == 0 ? 0 : _looks[index - 1].n_ID;
        Refresh();
    }

    public void OnClickEquipSkin() => Net.Send(new CharacterSkinSetReq { CharacterId = Screen.Shown, SkinId = _tried }, _ =>
    {
        if (Net.playerInfo.netPlayerInfo is { } player && player.StandbyChara == Screen.Shown)
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_RENDER_CHARACTER, Screen.Row, Tables.GetWeaponTable(player.MainWeaponID), Tried);
        Screen.Refresh();
    });

    public void OnClickUnlockSkin()
    {
        if (Tried is not { } look) return;
        if (!TakesCrystals(look))
        {
            Buy();
            return;
        }
        CommonConsumeMsgUI.Ask(Texts.GetStr("LOOK_BUY_YES"), Texts.GetStr("LOOK_BUY", look.n_UNLOCK_COUNT), Texts.GetStr("LOOK_BUY_YES"), Texts.GetStr("COMMON_CANCEL"), look.n_UNLOCK_COUNT, Buy);

        void Buy() => Net.Send(new CharacterUnlockSkinReq { CharacterId = look.n_MAINID, SkinId = look.n_ID }, _ =>
        {
            Screen.Improved();
        });
    }
}

/// <summary>One look.</summary>
public sealed class LookCell : ScrollIndexCallback
{
    [Bound] private CommonIconBase icon = null!;
    [Bound] private SceneObject chosen = null!;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<CharacterInfoSkin>() is not { } page) return;
        page.Show(icon, idx);
        chosen.IsOn = page.IsTried(idx);
    }
}
