namespace Varno.Game.Gallery;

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
        /// <summary>Null for what the player has never had: only its shadow is shown.</summary>
        public GalleryCalcResult? m_result;
        public List<GALLERY_TABLE> m_allGallery = [], m_lockGallery = [], m_unlockGallery = [];
    }

    private readonly Dictionary<int, GalleryCellInfo>[] m_galleryCellInfo = [[], [], []];

    /// <summary>The book by kind (heroes, weapons, cards) and id, in the order of the screen.</summary>
    public Dictionary<int, GalleryCellInfo>[] GalleryCellInfos => m_galleryCellInfo;

    public bool CharacterHint { get; set; }
    public bool WeaponHint { get; set; }
    public bool CardHint { get; set; }
    public bool DisplayHint => WeaponHint || CharacterHint || CardHint;

    /// <summary>Whether the player has done what an entry asks for; a card's entry needs the card's id.</summary>
    public bool GalleryCheckUnlock(GALLERY_TABLE tbl, int cardID) => Galleries.IsMet(_player, tbl, cardID);

    /// <summary>How far the player is with an entry, and how far it asks.</summary>
    public (int Reached, int Asked) GalleryProgress(GALLERY_TABLE tbl, int cardID) => (Galleries.Reached(_player, tbl, cardID) ?? 0, Galleries.Asked(tbl));

    /// <summary>Makes the book anew, and the marks with it.</summary>
    public void BuildGalleryInfo()
    {
        ILookup<(int Type, int ID), GALLERY_TABLE> entries = Data.GALLERY_TABLE_DICT.Values.ToLookup(row => (row.n_TYPE, row.n_MAINID));
        HashSet<int> claimed = [.. Net.galleryInfo.GalleryList.Select(g => g.GalleryID)], cards = [.. _player.Cards.Select(c => c.CardID)];
        CharacterHint = Fill(GalleryType.Character, WithEntries(GalleryType.Character, Data.CHARACTER_TABLE_DICT), Net.dicCharacter.ContainsKey);
        WeaponHint = Fill(GalleryType.Weapon, WithEntries(GalleryType.Weapon, Data.WEAPON_TABLE_DICT), Net.dicWeapon.ContainsKey);
        CardHint = Fill(GalleryType.Card, Data.CARD_TABLE_DICT.Values.Select(card =>
            Cell(GalleryType.Card, card.n_ID, entries[((int)GalleryType.Card, card.n_GALLERY_MODEL)], ClaimedFor(card.n_ID))), cards.Contains);

        // Heroes and weapons without any entry aren't in the book; every card is.
        IEnumerable<GalleryCellInfo> WithEntries<T>(GalleryType type, Dictionary<int, T> rows)
        {
            foreach (IGrouping<(int Type, int ID), GALLERY_TABLE> own in entries)
                if (own.Key.Type == (int)type && rows.ContainsKey(own.Key.ID)) yield return Cell(type, own.Key.ID, own, claimed);
        }
    }

    private static GalleryCellInfo Cell(GalleryType type, int id, IEnumerable<GALLERY_TABLE> entries, ICollection<int> claimed)
    {
        var cell = new GalleryCellInfo { tType = type, m_objID = id };
        foreach (GALLERY_TABLE entry in entries)
        {
            cell.m_allGallery.Add(entry);
            (claimed.Contains(entry.n_ID) ? cell.m_unlockGallery : cell.m_lockGallery).Add(entry);
        }
        return cell;
    }

    /// <summary>Fills one part: what has something to claim, what can come into the book, the rest. Tells whether anything waits for the player.</summary>
    private bool Fill(GalleryType type, IEnumerable<GalleryCellInfo> cells, Func<int, bool> isOwned)
    {
        List<GalleryCellInfo> claim = [], unlock = [], rest = [];
        foreach (GalleryCellInfo cell in cells)
        {
            // Heroes and weapons come into the book with their first entry, a card with any.
            cell.m_isMask = !cell.m_unlockGallery.Exists(entry => type == GalleryType.Card || entry.n_CONDITION == (int)GalleryCondition.FirstGet);
            if (cell.m_isMask) cell.m_isCanUnlock = isOwned(cell.m_objID);
            else
            {
                cell.m_isCanGetExp = cell.m_lockGallery.Exists(entry => GalleryCheckUnlock(entry, cell.m_objID));
                cell.m_result = Worth(cell.m_allGallery, cell.m_unlockGallery);
                cell.m_progress = cell.m_result.m_a * 100 / cell.m_result.m_b;   // in whole numbers: 53 of 100 are 53
            }
            (cell.m_isCanGetExp ? claim : cell.m_isCanUnlock ? unlock : rest).Add(cell);
        }
        m_galleryCellInfo[(int)type - 1] = claim.Concat(unlock).Concat(rest).ToDictionary(cell => cell.m_objID);
        return claim.Count + unlock.Count > 0;
    }
}
