using Varno.Game.Mosaic;
using Varno.Game.Tutorial;
using Varno.Game.Weapons;

namespace Varno.Game.Heroes;

/// <summary>Holds the one sorted list of heroes that all hero screens page through, and tells which heroes can be upgraded.</summary>
public sealed partial class CharacterHelper : ManagedSingleton<CharacterHelper>
{
    /// <summary>The last four are values of the Mosaic.</summary>
    public enum SortType { RARITY = 0, STAR = 1, FAVORITE = 2, BATTLE = 3, EXPLORE = 4, ACTION = 5, TOTAL = 6 }

    /// <summary>Owned heroes; also those for which shards are held; all.</summary>
    public enum SortStatus { OBTAINED = 0, FRAGMENT = 1, ALL = 2 }

    /// <summary>The state of an entry that stands for a hero who is not owned.</summary>
    private const sbyte NotOwned = 2;

    private readonly List<CharacterInfo> m_sortedCharacterInfoList = [];

    public override void Initialize() { }

    public override void Dispose()
    {
        m_sortedCharacterInfoList.Clear();
        m_characterUpgradeDict.Clear();
    }

    /// <summary>The list holds heroes of whoever was logged in; the next player must not see them.</summary>
    public override void Reset() => Dispose();

    /// <summary>A hero's record; for one who hasn't joined, an empty one that says so.</summary>
    public static NetCharacterInfo RecordOf(int id) => Net.dicCharacter.GetValueOrDefault(id)?.netInfo ?? new() { CharacterID = id, State = NotOwned };

    public int GetCharacterUISortType() => Save.LastCharacterUISortType;
    public int GetCharacterUISortStatus() => Save.LastCharacterUISortStatus;
    public bool GetCharacterUISortDescend() => Save.LastCharacterUISortDescend;

    /// <summary>The list as it was last sorted. Every sort changes it for everybody.</summary>
    public List<CharacterInfo> GetSortedCharacterList() => m_sortedCharacterInfoList.Count > 0 ? m_sortedCharacterInfoList : SortCharacterList();

    /// <summary>Sorts by the saved choice.</summary>
    public List<CharacterInfo> SortCharacterList() =>
        SortCharacterList((SortType)GetCharacterUISortType(), (SortStatus)GetCharacterUISortStatus(), GetCharacterUISortDescend(), true);

    /// <summary>The owned heroes in the saved order.</summary>
    public List<CharacterInfo> SortCharacterListNoFragmentNoSave() =>
        SortCharacterList((SortType)GetCharacterUISortType(), SortStatus.OBTAINED, GetCharacterUISortDescend(), false);

    /// <summary>Heroes that can be unlocked now come first, then the others in order; those that a tutorial asks for before all.</summary>
    public List<CharacterInfo> SortCharacterList(SortType sortType, SortStatus sortStatus, bool descend, bool save)
    {
        List<CharacterInfo> heroes = [], ready = [];
        if (sortStatus is >= SortStatus.OBTAINED and <= SortStatus.ALL) heroes.AddRange(Net.dicCharacter.Values.Where(c => c.netInfo is not null));
        if (sortStatus is SortStatus.FRAGMENT or SortStatus.ALL) AddNotOwned(heroes, ready, sortStatus == SortStatus.ALL);

        bool byRecord = sortType is SortType.BATTLE or SortType.EXPLORE or SortType.ACTION or SortType.TOTAL;
        Sort(heroes, sortType, descend, byRecord);
        if (!byRecord) Sort(ready, sortType, descend, byRecord);
        m_sortedCharacterInfoList.Clear();
        m_sortedCharacterInfoList.AddRange(ready);
        m_sortedCharacterInfoList.AddRange(heroes);

        if (save && !byRecord)
        {
            (Save.LastCharacterUISortType, Save.LastCharacterUISortStatus, Save.LastCharacterUISortDescend) = ((int)sortType, (int)sortStatus, descend);
            VarnoPlayerLocalData.Instance.Save();
        }
        // Lessons are about whoever leads the crew, wherever the player keeps them.
        List<int> pins = EquipHelper.Instance.listCharacterCompelled;
        if (TutorialUI.IsTutorialing() && pins.Count == 0 && Net.playerInfo.netPlayerInfo is { } player) pins.Add(player.StandbyChara);
        MovePinnedToFront(pins);
        return m_sortedCharacterInfoList;
    }

    private static void AddNotOwned(List<CharacterInfo> heroes, List<CharacterInfo> ready, bool all)
    {
        foreach (CHARACTER_TABLE row in Data.CHARACTER_TABLE_DICT.Values)
        {
            if (row.n_ENABLE_FLAG == 0 || Net.dicCharacter.GetValueOrDefault(row.n_ID)?.netInfo is not null) continue;
            int held = Player.GetItemValue(row.n_UNLOCK_ID);
            if (held < 1 && !all) continue;
            (held < row.n_UNLOCK_COUNT ? heroes : ready).Add(new() { netInfo = RecordOf(row.n_ID) });
        }
    }

    /// <summary>
    /// Owned before not owned, high values first, then by id; ascending order is the reverse. By record, owned heroes stay in front either way.
    /// </summary>
    private static void Sort(List<CharacterInfo> heroes, SortType type, bool descend, bool byRecord)
    {
        if (type is < SortType.RARITY or > SortType.TOTAL) return;
        var keys = heroes.ConvertAll(hero => (State: (int)hero.netInfo!.State, Value: ValueOf(hero, type), ID: hero.netInfo.CharacterID, Hero: hero));
        int direction = descend ? 1 : -1, states = byRecord ? 1 : direction;
        keys.Sort((a, b) =>
            a.State != b.State ? states * a.State.CompareTo(b.State) :
            a.Value != b.Value ? direction * b.Value.CompareTo(a.Value) : direction * a.ID.CompareTo(b.ID));
        for (int i = 0; i < keys.Count; i++) heroes[i] = keys[i].Hero;
    }

    private static int ValueOf(CharacterInfo hero, SortType type) => type switch
    {
        SortType.RARITY => Tables.GetCharacterTable(hero.netInfo!.CharacterID)?.n_RARITY ?? 0,
        SortType.STAR => hero.netInfo!.Star,
        SortType.FAVORITE => hero.netInfo!.Favorite,
        _ => DeepRecordHelper.GetCharacterRecordVal(type, hero),
    };

    private void MovePinnedToFront(List<int> pins)
    {
        for (int i = pins.Count - 1; i >= 0; i--)
        {
            int at = m_sortedCharacterInfoList.FindIndex(c => c.netInfo!.CharacterID == pins[i]);
            if (at < 0) continue;
            CharacterInfo hero = m_sortedCharacterInfoList[at];
            m_sortedCharacterInfoList.RemoveAt(at);
            m_sortedCharacterInfoList.Insert(0, hero);
        }
        pins.Clear();
    }
}
