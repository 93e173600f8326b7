using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>The crew.</summary>
public sealed class CharacterInfoSelect : CollectionUI
{
    private static readonly string[] Orders = ["SORT_RARITY", "SORT_STAR", "SORT_FAVORITE"];

    private static CharacterHelper Heroes => CharacterHelper.Instance;
    private static List<CharacterInfo> List => Heroes.GetSortedCharacterList();
    private static CharacterHelper.SortType By => (CharacterHelper.SortType)Heroes.GetCharacterUISortType();
    private static CharacterHelper.SortStatus Which => (CharacterHelper.SortStatus)Heroes.GetCharacterUISortStatus();

    protected override (int Shown, int Owned) Counts => (List.Count, List.Count(IsOwned));
    protected override bool Descend { get => Heroes.GetCharacterUISortDescend(); set => Heroes.SortCharacterList(By, Which, value, save: true); }
    protected override string OrderName => Orders[(int)By];

    private static bool IsOwned(CharacterInfo hero) => Net.dicCharacter.ContainsKey(hero.netInfo!.CharacterID);

    protected override void Sort() => Heroes.SortCharacterList();
    protected override void Show(CommonIconBase icon, int index) => icon.SetupCharacter(List[index].netInfo!, index, Choose, IsPinning);

    public override void OnClickSortBtn() => UI.Open(CommonCharacterSortFilterUI.Id, window =>
    {
        window.Setup(By, Which);
        window.OnConfirmEvent += (by, which) => Heroes.SortCharacterList(by, which, Descend, save: true);
    }, closed: RefreshMenu);

    private void Choose(int index)
    {
        CharacterInfo hero = List[index];
        int id = hero.netInfo!.CharacterID;
        if (IsPinning) Pin(IsOwned(hero), done => Net.Send(new FavoriteCharacterReq { CharacterId = id }, _ => done()));
        else UI.Open(HeroScreens.Hero, page => page.Setup(id, HeroPage.About), closed: RefreshMenu);
    }
}
