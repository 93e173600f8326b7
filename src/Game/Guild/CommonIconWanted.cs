/*
 * Shows one hero as an icon that can be selected, and reports when the player toggles it. Setup
 * fills picture, rarity, stars and marks from the hero and the tables, and leaves the listener
 * unset until the toggle stands as wanted. After that OnToggleValueChanged passes on the id of the
 * hero stored last, so one icon can be set up again for another hero.
 */
namespace Varno.Game.Guild;

/// <summary>A hero who can be chosen for an errand.</summary>
public sealed class CommonIconWanted : IconBase
{
    /// <summary>
    /// Indexed by n_RARITY: 4 gives "A" and so UI_iconsource_frame_A_L. A rarity outside 0 to 6
    /// throws.
    /// </summary>
    private static readonly string[] _rarityAssetNamePrefix = ["Dummy", "D", "C", "B", "A", "S", "SS"];

    [Bound] private Image imgRareBg = null!, imgRare = null!, imgRareFrame = null!;
    [Bound] private RectTransform imgStarRoot = null!;
    [Bound] private ImageSpriteSwitcher[] imgStar = [];
    [Bound] private Text textName = null!, _textSelectIndex = null!;
    [Bound] private SceneObject _disableMask = null!, _selectIndex = null!, _dispatchedTag = null!;
    [Bound] private Toggle _toggleSelect = null!;

    private NetCharacterInfo _netCharacterInfo = new();
    private Action<int, bool>? _onToggleValueChangedEvent;

    private bool IsOwned => _netCharacterInfo.State == 1;

    /// <summary>Shows a hero; an index below 0 means not chosen.</summary>
    public void Setup(NetCharacterInfo hero, bool disabled, int selectedIndex, bool dispatched, int index, Action<int, bool>? onToggle)
    {
        _netCharacterInfo = hero;
        _onToggleValueChangedEvent = null;                 // nobody is told of the choice that it begins with
        // A hero without a row leaves the icon looking as before, but the new hero is already
        // stored and the listener gone.
        if (!Data.CHARACTER_TABLE_DICT.TryGetValue(hero.CharacterID, out CHARACTER_TABLE? row)) return;
        string key = "icon_" + (hero.Skin > 0 && Data.SKIN_TABLE_DICT.TryGetValue(hero.Skin, out SKIN_TABLE? skin) ? skin.s_ICON : row.s_ICON);
        Setup(index, AssetBundleScriptableObject.Instance.GetIconCharacter(key), key, null, IsOwned);
        string rarity = _rarityAssetNamePrefix[row.n_RARITY];
        SetRareInfo(imgRareFrame, $"UI_iconsource_frame_{rarity}_L");
        SetRareInfo(imgRareBg, "UI_iconsource_BG_" + rarity, IsOwned);
        SetRareInfo(imgRare, "UI_Common_word_" + rarity);
        textName.Value = Tables.GetHeroName(row.n_ID);
        imgStarRoot.Show(IsOwned);
        SetStar(hero.Star);
        _disableMask.IsOn = disabled;
        _toggleSelect.Interactable = !disabled;
        _toggleSelect.SetQuietly(selectedIndex >= 0);
        _selectIndex.IsOn = selectedIndex >= 0;
        // The index counts from 0 and the label from 1, so the first chosen hero shows 1.
        _textSelectIndex.Value = $"{selectedIndex + 1}";
        _dispatchedTag.IsOn = dispatched;
        _onToggleValueChangedEvent = onToggle;
    }

    public void OnToggleValueChanged(bool on) => _onToggleValueChangedEvent?.Invoke(_netCharacterInfo.CharacterID, on);

    public void SetStar(int n)
    {
        // With five images and n = 3, the first three get image 1 and the others 0; an n above the
        // count fills them all.
        for (int i = 0; i < imgStar.Length; i++) imgStar[i].ChangeImage(i < n ? 1 : 0);
    }

    protected override void OnRemoved() => _onToggleValueChangedEvent = null;
}
