namespace Varno.Game.Heroes;

/// <summary>Finds out what each hero could be given now. All heroes at once would cost a frame, so it takes one a frame.</summary>
public sealed partial class CharacterHelper
{
    [Flags]
    public enum UpgradesFlag { NONE = 0, UNLOCK = 1, SKILL = 2, STAR = 4, SKIN = 8, DNA = 16 }

    private readonly Dictionary<int, UpgradesFlag> m_characterUpgradeDict = [];
    private readonly RowIndex<int, SKIN_TABLE> _skins = new(r => r.n_MAINID);
    private readonly RowIndex<int, DNA_TABLE> _recipes = new(r => r.n_CHARACTER);
    private bool m_bUpgradeChecking, m_bChecksAgain;

    /// <summary>While this is true, some of the flags below may be older than what the player has.</summary>
    public bool IsUpgradeChecking() => m_bUpgradeChecking;

    public bool IsUpgradeAvailable() => m_characterUpgradeDict.Count > 0;
    public bool IsCharacterUpgradeAvailable(int characterID) => m_characterUpgradeDict.ContainsKey(characterID);

    /// <summary>Steps that work out the flags of all heroes; calls back once, at the first hero with any.</summary>
    public IEnumerator<Wait?> CheckCharacterUpgrades(Callback? cb) => Check(cb, (_, flags) => flags != UpgradesFlag.NONE);

    /// <summary>The same, but calls back when the given hero is done.</summary>
    public IEnumerator<Wait?> CheckCharacterUpgradesCBByID(int id, Callback? cb) => Check(cb, (hero, _) => hero == id);

    // One check at a time: who asks meanwhile lets the first one begin anew, since something has changed.
    private IEnumerator<Wait?> Check(Callback? cb, Func<int, UpgradesFlag, bool> isTime)
    {
        m_bChecksAgain = m_bUpgradeChecking;
        if (m_bUpgradeChecking) yield break;
        m_bUpgradeChecking = true;
        try
        {
            // Who hasn't had his turn yet keeps his mark, also when the check ends early.
            foreach (int gone in m_characterUpgradeDict.Keys.Except(Net.dicCharacter.Keys).ToArray()) m_characterUpgradeDict.Remove(gone);
            do
            {
                m_bChecksAgain = false;
                foreach (int id in Net.dicCharacter.Keys.ToArray())
                {
                    UpgradesFlag flags = Look(id);
                    if (cb is not null && isTime(id, flags))
                    {
                        cb.CheckTargetToInvoke();
                        cb = null;
                    }
                    yield return null;
                    if (m_bChecksAgain) break;
                }
            }
            while (m_bChecksAgain);
        }
        finally
        {
            // Also when the screen that runs the steps closes before they end.
            m_bUpgradeChecking = false;
        }
    }

    /// <summary>Looks what a hero could be given now, and marks him by it.</summary>
    public UpgradesFlag Look(int characterID)
    {
        UpgradesFlag flags = UpdateCharacterUpgradesFlag(characterID);
        if (flags == UpgradesFlag.NONE) m_characterUpgradeDict.Remove(characterID);
        else m_characterUpgradeDict[characterID] = flags;
        return flags;
    }

    /// <summary>What a hero could be given now; nothing is stored.</summary>
    public UpgradesFlag UpdateCharacterUpgradesFlag(int characterID)
    {
        if (Net.dicCharacter.GetValueOrDefault(characterID) is not { netInfo: { } net } hero) return UpgradesFlag.NONE;
        return (CanStarUp(net) ? UpgradesFlag.STAR : 0) | (CanUnlockSkin(hero) ? UpgradesFlag.SKIN : 0) |
            (CanLearnSkill(hero) ? UpgradesFlag.SKILL : 0) | (CanFillRecipe(hero) ? UpgradesFlag.DNA : 0);
    }

    private static bool CanPay(int recipeID) => Player.CheckMaterialEnough(recipeID, out _);

    // What only a later level opens is no help yet.
    private static bool CanStarUp(NetCharacterInfo hero) => Player.GetLV() >= VarnoConst.OPENRANK_STARUP &&
        Tables.GetStarTable(StarTableType.Character, hero.CharacterID, hero.Star) is { } star && CanPay(star.n_MATERIAL);

    private bool CanUnlockSkin(CharacterInfo hero) => _skins.All(Data.SKIN_TABLE_DICT, hero.netInfo!.CharacterID)
        .Any(skin => !hero.netSkinList.Contains(skin.n_ID) && !Save.LooksSeen.Contains(skin.n_ID) && Player.GetSpendableValue(skin.n_UNLOCK_ID) >= skin.n_UNLOCK_COUNT);

    private static bool CanLearnSkill(CharacterInfo hero)
    {
        if (Player.GetLV() < VarnoConst.OPENRANK_SKILL_LVUP || Tables.GetCharacterTable(hero.netInfo!.CharacterID) is not { } row) return false;
        for (int slot = HeroSkills.FirstPassive; slot <= HeroSkills.LastPassive; slot++)
        {
            (_, int star, int price) = HeroSkills.Passive(row, slot);
            if (!hero.netSkillDic.ContainsKey((CharacterSkillSlot)slot) && hero.netInfo.Star >= star && CanPay(price)) return true;
        }
        return false;
    }

    // Only the fixed lines of a recipe: what the others bring is left to luck.
    private bool CanFillRecipe(CharacterInfo hero) => Player.GetLV() >= VarnoConst.DNA_LV_LIMIT && _recipes.All(Data.DNA_TABLE_DICT, hero.netInfo!.CharacterID)
        .Any(line => line.n_TYPE == 0 && !hero.netDNAInfoDic.ContainsKey(line.n_SLOT) && line.n_STAR <= hero.netInfo.Star && CanPay(line.n_COST_ID));
}
