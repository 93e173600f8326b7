using Varno.Screens.Challenges;
using Varno.Screens.Chips;
using Varno.Screens.Shop;
using Varno.Screens.Weapons;

namespace Varno.Screens.Tests;

public class MusicTests : ScreenFixture
{
    private static string Tune => AudioManager.Instance.bgmCue;

    [Fact]
    public void A_pages_music_goes_with_it_whichever_way()
    {
        Until(() => Tune.Length > 0);
        string home = Tune, rematch = Hear("UI_BossChallenge", out ChallengeUI page), shop = Hear("UI_ShopTop", out ShopTopUI counter);
        Assert.Equal(3, new[] { home, rematch, shop }.Distinct().Count());
        counter.OnClickCloseBtn();
        Until(() => Tune == rematch);

        // By a link, from a full page that stays, as does the one behind it.
        var weapons = Open<WeaponMainUI>("UI_WEAPONMAIN", ui => ui.Setup());
        UIManager.Instance.UILinkPrepare(null);
        Assert.Equal(rematch, Tune);
        Open<ChipMainUI>("UI_CHIPMAIN", ui => ui.Setup());
        UIManager.Instance.UILinkPrepare(null);
        Until(() => Tune == home);
        Assert.True(EngineObject.Exists(weapons));
        Assert.False(EngineObject.Exists(page));

        // Thrown away with all others.
        Hear("UI_BossChallenge", out page);
        UIManager.Instance.BackToHometop();
        Until(() => Tune == home);

        static string Hear<T>(string name, out T page) where T : VarnoUIBase
        {
            string before = Tune;
            page = Open<T>(name, ui => ui.Setup());
            Until(() => Tune != before);
            return Tune;
        }
    }
}
