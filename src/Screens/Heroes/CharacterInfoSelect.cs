using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>The crew.</summary>
public sealed class CharacterInfoSelect : CollectionUI
{
    private readonly CrewOrder _order = new();

    protected override IListOrder Order => _order;

    /// <summary>What each of them could be given by now takes some frames to find out; their icons wait for it.</summary>
    protected override void OnReturned()
    {
        UIManager.Instance.StartRoutine(CharacterHelper.Instance.CheckCharacterUpgrades(null));
        base.OnReturned();
    }

    protected override IReadOnlyList<int> Sort() => [.. _order.Sort().Select(hero => hero.netInfo!.CharacterID)];
    protected override bool IsOwned(int id) => Net.dicCharacter.ContainsKey(id);
    protected override void Show(CommonIconBase icon, int id, CallbackIdx choose) => icon.SetupCharacter(CharacterHelper.RecordOf(id), id, choose, IsPinning);
    protected override void Open(int id) => UI.Open(HeroScreens.Hero, page => page.Setup(id, HeroPage.About));
    protected override void Pin(int id, Callback done) => Net.Send(new FavoriteCharacterReq { CharacterId = id }, _ => done());
}

/// <summary>How the player wants the crew to stand. The save keeps it, except for an order by what heroes are worth on the Mosaic, which ends with the page.</summary>
internal sealed class CrewOrder : IListOrder
{
    private static readonly string[] Names = ["SORT_RARITY", "SORT_STAR", "SORT_FAVORITE", "SORT_BATTLE", "SORT_EXPLORE", "SORT_ACTION", "SORT_TOTAL"];

    private CharacterHelper.SortType _by = (CharacterHelper.SortType)Heroes.GetCharacterUISortType();
    private CharacterHelper.SortStatus _which = (CharacterHelper.SortStatus)Heroes.GetCharacterUISortStatus();

    private static CharacterHelper Heroes => CharacterHelper.Instance;

    public string Name => Names[(int)_by];
    public bool Descend { get; set; } = Heroes.GetCharacterUISortDescend();

    public List<CharacterInfo> Sort() => Heroes.SortCharacterList(_by, _which, Descend, save: true);

    public void Ask(Callback changed) => UI.Open(CommonCharacterSortFilterUI.Id, window =>
    {
        window.Setup(_by, _which);
        window.OnConfirmEvent += (by, which) =>
        {
            (_by, _which) = (by, which);
            changed();
        };
    });
}
