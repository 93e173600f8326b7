using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>The crew.</summary>
public sealed class CharacterInfoSelect : CollectionUI
{
    protected override IListOrder Order { get; } = new CrewOrder();

    protected override IReadOnlyList<int> Sort() => [.. CharacterHelper.Instance.SortCharacterList().Select(hero => hero.netInfo!.CharacterID)];
    protected override bool IsOwned(int id) => Net.dicCharacter.ContainsKey(id);
    protected override void Show(CommonIconBase icon, int id, CallbackIdx choose) => icon.SetupCharacter(CharacterHelper.RecordOf(id), id, choose, IsPinning);
    protected override void Open(int id) => UI.Open(HeroScreens.Hero, page => page.Setup(id, HeroPage.About), closed: Renew);
    protected override void Pin(int id, Callback done) => Net.Send(new FavoriteCharacterReq { CharacterId = id }, _ => done());
}

/// <summary>How the player wants the crew to stand.</summary>
internal sealed class CrewOrder : IListOrder
{
    private static readonly string[] Names = ["SORT_RARITY", "SORT_STAR", "SORT_FAVORITE"];

    private static CharacterHelper Heroes => CharacterHelper.Instance;
    private static CharacterHelper.SortType By => (CharacterHelper.SortType)Heroes.GetCharacterUISortType();
    private static CharacterHelper.SortStatus Which => (CharacterHelper.SortStatus)Heroes.GetCharacterUISortStatus();

    public string Name => Names[(int)By];
    public bool Descend { get => Heroes.GetCharacterUISortDescend(); set => Heroes.SortCharacterList(By, Which, value, save: true); }

    public void Ask(Callback changed) => UI.Open(CommonCharacterSortFilterUI.Id, window =>
    {
        window.Setup(By, Which);
        window.OnConfirmEvent += (by, which) => Heroes.SortCharacterList(by, which, Descend, save: true);
    }, closed: changed);
}
