namespace Varno.Game;

/// <summary>The book of all heroes, weapons and cards, as the Shelf shows it.</summary>
public sealed partial class GalleryHelper
{
    /// <summary>One thing in the book.</summary>
    public sealed class GalleryCellInfo
    {
        public GalleryType tType;
        public int m_objID;
        /// <summary>In per cent.</summary>
        public int m_progress;
        /// <summary>Not in the book yet, and shown as a shadow.</summary>
        public bool m_isMask = true;
        /// <summary>Could be in the book: the player has the thing.</summary>
        public bool m_isCanUnlock;
        /// <summary>In the book, with an entry to claim.</summary>
        public bool m_isCanGetExp;
        /// <summary>The thing's row.</summary>
        public object? mTable;
        public WEAPON_TABLE? m_weaponTable;
        public CHARACTER_TABLE? m_characterTable;
        /// <summary>None for a shadow.</summary>
        public GalleryCalcResult? m_result;
        public List<GALLERY_TABLE> m_allGallery = [], m_lockGallery = [], m_unlockGallery = [];
    }

    private readonly Dictionary<int, GalleryCellInfo>[] m_galleryCellInfo = [[], [], []];

    /// <summary>The book by kind (heroes, weapons, cards) and id, in the order of the screen.</summary>
    public Dictionary<int, GalleryCellInfo>[] GalleryCellInfos => m_galleryCellInfo;

    /// <summary>Kept for the screens.</summary>
    public bool GalleryDataReaded { get; set; }
    public bool CharacterHint { get; set; }
    public bool WeaponHint { get; set; }
    public bool CardHint { get; set; }
    public bool DisplayHint => WeaponHint || CharacterHint || CardHint;

    /// <summary>Whether the player has done what an entry asks for; a card's entry needs the card's id.</summary>
    public bool GalleryCheckUnlock(GALLERY_TABLE tbl, int cardID) => Galleries.IsMet(_player, tbl, cardID);
    public bool GalleryCheckUnlock(int p_galleryID, int cardID) => Data.GALLERY_TABLE_DICT.TryGetValue(p_galleryID, out GALLERY_TABLE? entry) && GalleryCheckUnlock(entry, cardID);

    /// <summary>Makes the book anew, and the marks with it.</summary>
    public void BuildGalleryInfo()
    {
        ILookup<(int, int), GALLERY_TABLE> entries = Data.GALLERY_TABLE_DICT.Values.ToLookup(row => (row.n_TYPE, row.n_MAINID));
        HashSet<int> claimed = [.. Net.galleryInfo.GalleryList.Select(g => g.GalleryID)];
        HashSet<int> cards = [.. _player.Cards.Select(c => c.CardID)];

        // Heroes and weapons are in the book by their first entry, a card by any.
        CharacterHint = Order(GalleryType.Character, Subjects(GalleryType.Character, Data.CHARACTER_TABLE_DICT), claimed, Net.dicCharacter.ContainsKey, IsFirst);
        WeaponHint = Order(GalleryType.Weapon, Subjects(GalleryType.Weapon, Data.WEAPON_TABLE_DICT), claimed, Net.dicWeapon.ContainsKey, IsFirst);
        CardHint = Order(GalleryType.Card, Data.CARD_TABLE_DICT.Values.Select(c => (c.n_ID, (object)c, entries[((int)GalleryType.Card, c.n_GALLERY_MODEL)])), null, cards.Contains, _ => true);

        IEnumerable<(int, object, IEnumerable<GALLERY_TABLE>)> Subjects<T>(GalleryType type, Dictionary<int, T> rows) where T : TemTableBase =>
            entries.Where(e => e.Key.Item1 == (int)type && rows.ContainsKey(e.Key.Item2)).Select(e => (e.Key.Item2, (object)rows[e.Key.Item2], (IEnumerable<GALLERY_TABLE>)e));

        static bool IsFirst(GALLERY_TABLE entry) => entry.n_CONDITION == (int)GalleryCondition.FirstGet;
    }

    /// <summary>Fills one kind's part: first what has something to claim, then what can come into the book, then the rest. Tells whether any needs the player.</summary>
    private bool Order(GalleryType type, IEnumerable<(int ID, object Row, IEnumerable<GALLERY_TABLE> Entries)> subjects, HashSet<int>? claimed, Func<int, bool> owned, Predicate<GALLERY_TABLE> opens)
    {
        List<GalleryCellInfo> claim = [], unlock = [], rest = [];
        foreach ((int id, object row, IEnumerable<GALLERY_TABLE> entries) in subjects)
        {
            var cell = new GalleryCellInfo { tType = type, m_objID = id, mTable = row, m_weaponTable = row as WEAPON_TABLE, m_characterTable = row as CHARACTER_TABLE };
            ICollection<int> mine = claimed ?? (ICollection<int>)ClaimedFor(id);
            foreach (GALLERY_TABLE entry in entries)
            {
                cell.m_allGallery.Add(entry);
                (mine.Contains(entry.n_ID) ? cell.m_unlockGallery : cell.m_lockGallery).Add(entry);
            }
            cell.m_isMask = !cell.m_unlockGallery.Exists(opens);
            if (cell.m_isMask) cell.m_isCanUnlock = owned(id);
            else
            {
                cell.m_isCanGetExp = cell.m_lockGallery.Exists(entry => GalleryCheckUnlock(entry, type == GalleryType.Card ? id : 0));
                cell.m_result = new() { m_a = cell.m_unlockGallery.Count, m_b = cell.m_allGallery.Count, m_totalExp = cell.m_unlockGallery.Sum(e => e.n_EXP) };
                cell.m_progress = cell.m_unlockGallery.Count * 100 / cell.m_allGallery.Count;
            }
            (cell.m_isCanGetExp ? claim : cell.m_isCanUnlock ? unlock : rest).Add(cell);
        }
        m_galleryCellInfo[(int)type - 1] = claim.Concat(unlock).Concat(rest).ToDictionary(cell => cell.m_objID);
        return claim.Count > 0 || unlock.Count > 0;
    }
}
