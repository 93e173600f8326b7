namespace Varno.Game.Gallery;

/// <summary>The rules of the Shelf: which entries a thing has, which were claimed, and how far each gallery is.</summary>
public sealed partial class GalleryHelper : ManagedSingleton<GalleryHelper>
{
    private readonly CachedBelongings _player = new();

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>The entries of a hero or a weapon: all, claimed and not claimed.</summary>
    public void GalleryGetTableAll(int p_mainID, GalleryType p_type,
        out List<GALLERY_TABLE> listAll, out List<GALLERY_TABLE> listUnlock, out List<GALLERY_TABLE> listLock)
    {
        HashSet<int> claimed = [.. Net.galleryInfo.GalleryList.Select(g => g.GalleryID)];
        Split(p_mainID, p_type, claimed, out listAll, out listUnlock, out listLock);
    }

    /// <summary>The same for a card. Cards that share a picture share their entries, but each is claimed for itself.</summary>
    public void GalleryGetCardTableAll(int p_mainID, out List<GALLERY_TABLE> listAll, out List<GALLERY_TABLE> listUnlock, out List<GALLERY_TABLE> listLock) =>
        Split(GroupOf(p_mainID), GalleryType.Card, ClaimedFor(p_mainID), out listAll, out listUnlock, out listLock);

    private static void Split(int id, GalleryType type, ICollection<int> claimed,
        out List<GALLERY_TABLE> all, out List<GALLERY_TABLE> unlocked, out List<GALLERY_TABLE> locked)
    {
        all = [.. Data.GALLERY_TABLE_DICT.Values.Where(row => row.n_TYPE == (int)type && row.n_MAINID == id)];
        unlocked = all.FindAll(row => claimed.Contains(row.n_ID));
        locked = all.FindAll(row => !claimed.Contains(row.n_ID));
    }

    private static int GroupOf(int card) => Data.CARD_TABLE_DICT.GetValueOrDefault(card)?.n_GALLERY_MODEL ?? 0;
    private static List<int> ClaimedFor(int card) => Net.galleryInfo.GalleryCardList.Find(c => c.GalleryMainID == card)?.GalleryIDList ?? [];

    /// <summary>How many entries of a thing were claimed, and what they gave.</summary>
    public GalleryCalcResult GalleryCalculationProgress(int p_mainID, GalleryType p_type)
    {
        List<GALLERY_TABLE> all, claimed;
        if (p_type == GalleryType.Card) GalleryGetCardTableAll(p_mainID, out all, out claimed, out _);
        else GalleryGetTableAll(p_mainID, p_type, out all, out claimed, out _);
        return Worth(all, claimed);
    }

    private static GalleryCalcResult Worth(List<GALLERY_TABLE> all, List<GALLERY_TABLE> claimed) =>
        new() { m_a = claimed.Count, m_b = all.Count, m_totalExp = claimed.Sum(row => row.n_EXP) };

    /// <summary>A gallery's experience and level.</summary>
    public GalleryCalcResult GalleryGetGalleryTypeExp(GalleryType type) => Reached(e => e.GalleryType == (int)type);
    public GalleryCalcResult GalleryGetCharactersExp() => GalleryGetGalleryTypeExp(GalleryType.Character);
    public GalleryCalcResult GalleryGetWeaponsExp() => GalleryGetGalleryTypeExp(GalleryType.Weapon);
    public GalleryCalcResult GalleryGetCardsExp() => GalleryGetGalleryTypeExp(GalleryType.Card);

    private GalleryCalcResult Reached(Func<NetGalleryExpInfo, bool> counts)
    {
        int total = Net.galleryInfo.GalleryExpList.Where(counts).Sum(e => e.Exp);
        return new() { m_totalExp = total, m_lv = GetExpTable(total)?.n_ID ?? 0 };
    }

    /// <summary>The level that an amount of experience makes; null only without a table.</summary>
    public EXP_TABLE? GetExpTable(int nExp) => Levels.OfGallery(Data.EXP_TABLE_DICT, nExp);
}
