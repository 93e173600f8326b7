using Varno.Game.Gallery;

namespace Varno.Game.Tests;

/// <summary>The Shelf of a new player, by the game's own tables.</summary>
public sealed class GalleryTests : ServedGame
{
    private static GalleryHelper Shelf => GalleryHelper.Instance;

    [Fact]
    public void What_the_player_has_comes_into_the_book_and_the_mark_goes()
    {
        Start();
        Login();
        int hero = Me.StandbyChara;
        Shelf.BuildGalleryInfo();
        Dictionary<int, GalleryHelper.GalleryCellInfo> heroes = Shelf.GalleryCellInfos[0];
        Assert.Equal(hero, heroes.Keys.First());
        Assert.Equal((true, true, false, 0), State(heroes[hero]));
        Assert.Equal((true, false, false, 0), State(heroes.Values.Last()));
        Assert.True(Shelf.CharacterHint && Shelf.WeaponHint);

        List<int> ready = [.. heroes[hero].m_lockGallery.Where(entry => Shelf.GalleryCheckUnlock(entry, 0)).Select(entry => entry.n_ID)];
        int entries = heroes[hero].m_allGallery.Count, exp = ready.Sum(id => VarnoDataManager.Instance.GALLERY_TABLE_DICT[id].n_EXP);
        Assert.InRange(ready.Count, 1, entries - 1);
        Ask(new GalleryUnlockReq { GalleryIDList = ready });
        Shelf.BuildGalleryInfo();
        Assert.Equal((false, false, false, 100 * ready.Count / entries), State(Shelf.GalleryCellInfos[0][hero]));
        Assert.Equal((false, true, exp), (Shelf.CharacterHint, Shelf.WeaponHint, Shelf.GalleryGetCharactersExp().m_totalExp));

        // A new star is worth another entry.
        Net.dicCharacter[hero].netInfo!.Star = 5;
        Shelf.BuildGalleryInfo();
        Assert.True(Shelf.CharacterHint && Shelf.GalleryCellInfos[0][hero].m_isCanGetExp);

        Login();
        Assert.Equal(exp, Shelf.GalleryGetTotalExp().m_totalExp);
    }

    private static (bool, bool, bool, int) State(GalleryHelper.GalleryCellInfo cell) =>
        (cell.m_isMask, cell.m_isCanUnlock, cell.m_isCanGetExp, cell.m_progress);
}
