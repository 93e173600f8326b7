using Varno.Game.Heroes;

namespace Varno.Game;

/// <summary>Heroes, their looks, and the members of a sparring team.</summary>
public sealed partial class CommonIconBase
{
    /// <summary>A recipe with more lines than this gives a hero the golden frame.</summary>
    private const int OrdinaryRecipe = 7;

    /// <summary>A hero whom the player doesn't own.</summary>
    public static NetCharacterInfo GetFakeCharacter(int characterId, int star) => new() { CharacterID = characterId, Star = (sbyte)star, State = 1 };

    /// <summary>An own hero, or one to be unlocked; pins can be shown as taken.</summary>
    /// <param name="marks">Whether it tells that the hero could be improved: only where a click leads there.</param>
    public void SetupCharacter(NetCharacterInfo inputNetCharacterInfo, int idx = 0, CallbackIdx? clickCB = null, bool bSetFavorite = false, bool marks = true)
    {
        bool pinned = bSetFavorite && inputNetCharacterInfo.Favorite != 0;
        ShowHero(inputNetCharacterInfo, idx, clickCB, inputNetCharacterInfo.State == 1, IsShiny(Net.dicCharacter.GetValueOrDefault(inputNetCharacterInfo.CharacterID)));
        CheckUnlockable(inputNetCharacterInfo);
        ShowHeroMarks(inputNetCharacterInfo.State == 1, inputNetCharacterInfo.Star, IsStandby(inputNetCharacterInfo));
        imgFavorite.Show(inputNetCharacterInfo.Favorite != 0);
        TipFavorite.Show(pinned);
        if (marks && SceneObject.IsOnInHierarchy) redDotCheck = StartRoutine(UpdateRedDot(inputNetCharacterInfo));
    }

    /// <summary>Another player's hero.</summary>
    public void SetupCharacterForPlayerInfo(CharacterInfo tCharacterInfo, int idx = 0, CallbackIdx? clickCB = null)
    {
        NetCharacterInfo hero = tCharacterInfo.netInfo!;
        ShowHero(hero, idx, clickCB, hero.State == 1, IsShiny(tCharacterInfo));
        CheckUnlockable(hero);
        ShowHeroMarks(hero.State == 1, hero.Star, IsStandby(hero));
    }

    /// <summary>The hero that another player leads.</summary>
    public void SetPlayerCharacterInfo(NetCharacterInfo inputNetCharacterInfo, int idx = 0, CallbackIdx? clickCB = null)
    {
        ShowHero(inputNetCharacterInfo, idx, clickCB, inputNetCharacterInfo.State == 1, false);
        CheckUnlockable(inputNetCharacterInfo);
        ShowHeroMarks(inputNetCharacterInfo.State == 1, inputNetCharacterInfo.Star, true);
    }

    /// <summary>A hero who may go on an errand.</summary>
    public void SetupWanted(int idx, NetCharacterInfo netCharacterInfo, CallbackIdx? clickCB, bool isEnable)
    {
        if (!Data.CHARACTER_TABLE_DICT.ContainsKey(netCharacterInfo.CharacterID)) return;
        ShowHero(netCharacterInfo, idx, clickCB, isEnable, false);
        CheckUnlockable(netCharacterInfo);
        ShowHeroMarks(true, netCharacterInfo.Star, false);
    }

    /// <summary>A member of a sparring team. Of a weapon the caller shows the picture.</summary>
    public void SetupSeasonIcon(int n_ID, int n_STAR, int n_SKIN, int idx, bool bWeapon, CallbackIdx? clickCB = null)
    {
        if (bWeapon) Dress(Data.WEAPON_TABLE_DICT[n_ID].n_RARITY, true, small: true);
        else
        {
            CHARACTER_TABLE row = Data.CHARACTER_TABLE_DICT[n_ID];
            ShowPicture(KeyOf(row, n_SKIN), idx, clickCB, true);
            Dress(row.n_RARITY, true, small: true);
            imgTest.Show(false);
        }
        ShowHeroMarks(true, n_STAR, false);
        if (bWeapon) ShowWeaponBadges(idx == 0, idx != 0, false);
    }

    private static readonly string[] SeasonPlaces = ["PVP_RANKING_CHARA1", "PVP_RANKING_CHARA2", "PVP_RANKING_CHARA3"];

    /// <summary>A hero's place in the season team, from 1 on; 0 for who isn't in it.</summary>
    public void SetSeasonPlace(int place)
    {
        imgPlaying.Show(place > 0);
        if (place > 0) textPlaying.Value = Texts.GetStr(SeasonPlaces[place - 1]);
    }

    /// <summary>A look of a hero; -1 is the one that the hero came with.</summary>
    public void SetupSkin(CharacterInfo chinfo, NetCharacterInfo info, int skinID, int idx = 0, CallbackIdx? clickCB = null)
    {
        const int Own = -1;
        CHARACTER_TABLE row = Data.CHARACTER_TABLE_DICT[info.CharacterID];
        SKIN_TABLE? skin = skinID == Own ? null : Data.SKIN_TABLE_DICT.GetValueOrDefault(skinID);
        bool owned = skinID == Own ? info.State == 1 : chinfo.netSkinList.Contains(skinID);
        ShowPicture(skin?.s_ICON ?? row.s_ICON, idx, clickCB, owned);
        Dress(row.n_RARITY, owned, skin is null ? VarnoTextDataManager.Instance.CHARATEXT_TABLE_DICT : VarnoTextDataManager.Instance.SKINTEXT_TABLE_DICT, skin?.w_NAME ?? row.w_NAME);
        textPlaying.Value = Texts.GetStr("FUNCTION_IS_EQUIP");
        int worn = chinfo.netInfo?.Skin ?? 0;
        imgPlaying.Show(skinID == Own ? owned && worn < 1 : skinID == worn);
        EnableRedDot(!owned && IsSkinUnlockable(skin));
        HideMarks();
        ShowStars(false);
    }

    /// <summary>Whether the player can pay for a look.</summary>
    public static bool IsSkinUnlockable(SKIN_TABLE? skinTable)
    {
        if (skinTable is null) return false;
        if (!Net.dicItem.ContainsKey(skinTable.n_UNLOCK_ID)) return skinTable.n_UNLOCK_COUNT <= 0;
        return Player.GetSpendableValue(skinTable.n_UNLOCK_ID) >= skinTable.n_UNLOCK_COUNT;
    }

    /// <summary>What was known stays in sight until it is this hero's turn: whoever has many would see all marks go out with each step that he pays for.</summary>
    private IEnumerator<Wait?> UpdateRedDot(NetCharacterInfo info)
    {
        while (true)
        {
            bool goesOn = CharacterHelper.Instance.IsUpgradeChecking();
            EnableRedDot(CharacterHelper.Instance.IsCharacterUpgradeAvailable(info.CharacterID));
            if (!goesOn) yield break;
            yield return null;
        }
    }

    private static bool IsShiny(CharacterInfo? hero) => hero?.netDNAInfoDic.Count > OrdinaryRecipe;

    private static bool IsStandby(NetCharacterInfo hero) => hero.CharacterID == Net.playerInfo.netPlayerInfo?.StandbyChara;

    /// <summary>Picture, frame, ground and name.</summary>
    private void ShowHero(NetCharacterInfo hero, int index, CallbackIdx? click, bool lit, bool shiny)
    {
        CHARACTER_TABLE row = Data.CHARACTER_TABLE_DICT[hero.CharacterID];
        ShowPicture(KeyOf(row, hero.Skin), index, click, lit);
        shiny &= imgRareFrameShiny is not null;
        ShowFrame(shiny);
        Dress(row.n_RARITY, lit, VarnoTextDataManager.Instance.CHARATEXT_TABLE_DICT, row.w_NAME, shiny);
    }

    private static string KeyOf(CHARACTER_TABLE row, int skin) => skin > 0 && Data.SKIN_TABLE_DICT.TryGetValue(skin, out SKIN_TABLE? look) ? look.s_ICON : row.s_ICON;

    private void ShowPicture(string key, int index, CallbackIdx? click, bool lit)
    {
        Begin();
        base.Setup(index, Paths.GetIconCharacter("icon_" + key), "icon_" + key, click, lit);
    }

    private void ShowHeroMarks(bool stars, int star, bool playing)
    {
        ShowStars(stars);
        SetStar(star);
        imgPlaying.Show(playing);
        HideMarks();
    }

    /// <summary>What only weapons and chips have.</summary>
    private void HideMarks()
    {
        HideWeaponBadges();
        EnableWeaponRank(false, 1);
        EnableLevel(false, 1);
    }
}
