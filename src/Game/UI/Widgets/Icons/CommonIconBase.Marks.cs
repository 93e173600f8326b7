using System.Globalization;
using Varno.Game.Rooms;

namespace Varno.Game;

/// <summary>The marks that stand for themselves.</summary>
public sealed partial class CommonIconBase
{
    private const int LevelsABadge = 10, MostDigits = 10;
    /// <summary>Lists write the same few again and again.</summary>
    private static readonly Dictionary<(int Have, int Need), string> Counts = [];
    private static readonly string[] Badges = [.. Enumerable.Range(1, 5).Select(level => $"UI_iconsource_powerupicon_Lv{level}")];

    private bool _hasStars;

    public void SetStar(int p_star)
    {
        for (int i = 0; i < imgStar.Length; i++) imgStar[i].Color = i < p_star ? white : clear;
        _hasStars = p_star > 0;
        ShowStrip();
    }

    private void ShowStars(bool on)
    {
        imgStarRoot.Show(on);
        ShowStrip();
    }

    /// <summary>What the stars stand on, once there are some; a level brings its own.</summary>
    private void ShowStrip() => starBgGroup.Show(_hasStars && imgStarRoot.SceneObject.IsOn && starBgLVGroup is not { SceneObject.IsOn: true });

    public void EnableLevel(bool bEnable, int level)
    {
        if (starBgLVGroup is null || starBgGroup is null) return;
        starBgLVGroup.SceneObject.IsOn = bEnable;
        ShowStrip();
        if (bEnable && textLevel is not null) textLevel.Value = level.ToString(CultureInfo.InvariantCulture);
    }

    public void EnableWeaponRank(bool bEnable, int num)
    {
        if (imgWeaponLvl is null) return;
        imgWeaponLvl.Show(bEnable);
        if (!bEnable) return;
        if (textWeaponLvl is not null) textWeaponLvl.Value = num.ToString(CultureInfo.InvariantCulture);
        imgWeaponLvl.LoadCommon(Badges[Math.Clamp(num / LevelsABadge, 0, Badges.Length - 1)], white);
    }

    public void EnableRedDot(bool bEnable) => imgRedDot.Show(bEnable);
    public void EnableIsPlayingBadge(bool bEnable) => imgPlaying.Show(bEnable);

    /// <summary>What is there of what is needed, both to the last digit: there is no room for groups. Where the two are too long, whoever has enough reads it in thousands, rounded up so that it never looks short, and the price stays whole.</summary>
    public void SetAmount(int needed, int owned)
    {
        string text = $"{owned}/{needed}";
        ShowAmount(text.Length > MostDigits && owned >= needed ? $"{(owned + 999L) / 1000}K/{needed}" : text, owned < needed);
    }

    public void SetAmount(int amount) => SetAmountRange(amount, amount);

    private void SetAmountRange(int min, int max) => ShowAmount(min == max ? $"×{min.Grouped()}" : $"×{min.Grouped()}–{max.Grouped()}", false);

    private void ShowAmount(string text, bool isShort)
    {
        const float Edge = 10, Plus = 36;
        GroupAmount.IsOn = true;
        imgPlus.Show(isShort);
        (textAmount.Value, textAmount.Color) = (text, isShort ? Short : white);
        // Large numbers need the room that the plus leaves.
        textAmount.RectTransform.OffsetMin = textAmount.RectTransform.OffsetMin with { X = isShort ? Plus : Edge };
    }

    /// <summary>The strip of bonuses that apply to this hero or weapon; it takes the place of "In use".</summary>
    public void SetBonusInfoEnabled(bool b)
    {
        BonusGroup.Show(b);
        if (b) imgPlaying.Show(false);
        if (b) BonusTag?.StartRolling();
        else
        {
            BonusTag?.StopRolling();
            BonusTag?.ClearContent();
        }
    }

    public void AddBonusInfo(int t, int numText) => BonusTag?.AddBonusTag(t, numText);

    /// <summary>How tired a hero is; only the tower tires.</summary>
    public void UpdateFatiguedImage(int FatiguedValue)
    {
        if (FatiguedImageRoot is null) return;
        FatiguedImageRoot.IsOn = VarnoBattleServerManager.Instance.bTowerBase;
        int level = Towers.Tiredness(FatiguedValue, VarnoConst.Of);
        for (int i = 0; i < FatiguedImages.Length; i++) FatiguedImages[i].Show(i == level);
    }

    public void CheckUnlockable(NetCharacterInfo characterInfo)
    {
        CHARACTER_TABLE row = Data.CHARACTER_TABLE_DICT[characterInfo.CharacterID];
        CheckUnlockable(characterInfo.State == 1, Player.GetItemValue(row.n_UNLOCK_ID), row.n_UNLOCK_COUNT);
    }

    /// <summary>How much of what unlocks it the player holds.</summary>
    public void CheckUnlockable(bool bUnLocked, int nHasCount, int nNeedCount)
    {
        if (tipUnlockable is null) return;
        tipUnlockable.SceneObject.IsOn = !bUnLocked && nHasCount >= nNeedCount;
        barUnlock.Show(!bUnLocked);
        if (bUnLocked) return;
        if (imgBarUnlock is not null) imgBarUnlock.LocalScale = new(nNeedCount == 0 ? 0 : Math.Clamp((float)nHasCount / nNeedCount, 0, 1), 1, 1);
        if (textUnlockCount is null) return;
        if (!Counts.TryGetValue((nHasCount, nNeedCount), out string? count)) Counts[(nHasCount, nNeedCount)] = count = $"{nHasCount}/{nNeedCount}";
        textUnlockCount.Value = count;
    }
}
