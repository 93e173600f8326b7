using Varno.LocalServer.Friends;
using Varno.LocalServer.Guilds;

namespace Varno.LocalServer;

/// <summary>Marks the classes whose public operations answer requests: one for each request, found by its parameter.</summary>
internal abstract class AnswerRules
{
    /// <summary>A new day, week or month has begun since the player's last call.</summary>
    public virtual void Begin(ResetRule period, Call call) { }
}

/// <summary>One request while it is answered: who asks, when, and the ways to give and take.</summary>
internal sealed class Call(PlayerStore store, ServerTables tables, Sessions sessions, CommunityServer community, PlayerState? player, long now) : IDisposable
{
    private GuildBook? _guilds;

    /// <summary>Who sends a request that needs no login; none if the token is nobody's.</summary>
    public Session? Caller { get; init; }
    /// <summary>To which town the request was sent.</summary>
    public int Town { get; init; }
    /// <summary>The player is to be forgotten as soon as this is answered.</summary>
    public bool IsGone { get; private set; }

    public void Forget() => (player, IsGone) = (Player.Remains(), true);

    public PlayerStore Store => store;
    public ServerTables Tables => tables;
    public Sessions Sessions => sessions;
    public CommunityServer Community => community;
    public PlayerState Player => player ?? throw new Refusal(Code.SYSTEM_TOKEN_NOT_FOUND);
    public NetPlayerInfo Info => Player.Info ?? throw new Refusal(Code.PLAYER_INFO_NOT_EXIST);
    public long Now => now;
    /// <summary>All guilds. From the first look on, no other call may change them until this one is over.</summary>
    public GuildBook Guilds => _guilds ??= new(store.Guilds, (int)now);
    public List<(int Id, string State)> ChangedGuilds() => _guilds?.Changes() ?? [];
    /// <summary>From here on no other call that does the same goes on until this one is over: for places among others, each of which one player takes.</summary>
    public void GoAlone() => _ = Guilds;
    public void Dispose() => _guilds?.Dispose();

    /// <summary>What the player has got for something that was settled only now. It goes along with the answer, whatever that is about.</summary>
    public NetRewardsEntity Late { get; } = new();

    public int Count(int item) => Player.Items.GetValueOrDefault(item)?.Stack ?? 0;

    /// <summary>Adds to an item, or takes from it; the item's new state goes into the answer.</summary>
    public NetItemInfo Change(int item, int amount)
    {
        if (!Player.Items.TryGetValue(item, out NetItemInfo? info)) Player.Items[item] = info = new() { ItemID = item };
        info.Stack = (int)Math.Clamp((long)info.Stack + amount, 0, int.MaxValue);
        return info;
    }

    /// <summary>Takes what something costs, or refuses and takes nothing.</summary>
    public NetItemInfo Pay(int item, int amount, Code otherwise)
    {
        if (amount < 0 || Count(item) < amount) throw new Refusal(otherwise);
        return Change(item, -amount);
    }

    /// <summary>Takes crystals, the free ones before the paid ones, or refuses and takes nothing.</summary>
    public List<NetItemInfo> PayCrystals(int amount, Code otherwise)
    {
        int free = tables["ITEMID_FREE_JEWEL"], paid = tables["ITEMID_JEWEL"], fromFree = Math.Min(amount, Count(free));
        if (amount < 0 || Count(paid) < amount - fromFree) throw new Refusal(otherwise);
        MissionRules.Count(this, MissionCondition.ConsumeJewelAccumulated, amount);
        return [Change(free, -fromFree), Change(paid, fromFree - amount)];
    }

    /// <summary>Takes what a recipe names, or refuses and takes nothing.</summary>
    public List<NetItemInfo> PayRecipe(int recipe, Code otherwise)
    {
        MATERIAL_TABLE row = tables.Of<MATERIAL_TABLE>().GetValueOrDefault(recipe) ?? throw new Refusal(otherwise);
        List<NetItemInfo> items = [Pay(tables["ITEMID_MONEY"], row.n_MONEY, otherwise)];
        foreach ((int item, int amount) in Recipes.Materials(row))
            if (item == tables["ITEMID_FREE_JEWEL"]) items.AddRange(PayCrystals(amount, otherwise));
            else items.Add(Pay(item, amount, otherwise));
        return items;
    }

    /// <summary>Takes things that are used up to improve something, all of one kind, and counts what they are worth.</summary>
    public (List<NetItemInfo> Items, long Worth) Feed(IEnumerable<ItemConsumptionInfo> used, int kind, Code unfit, Code missing)
    {
        List<NetItemInfo> items = [];
        long worth = 0;
        foreach (ItemConsumptionInfo use in used)
        {
            if (tables.Of<ITEM_TABLE>().GetValueOrDefault(use.ItemID) is not { n_TYPE: (int)ItemType.Consumption } row || row.n_TYPE_X != kind) throw new Refusal(unfit);
            items.Add(Pay(use.ItemID, use.Amount, missing));
            worth += (long)row.f_VALUE_X * use.Amount;
        }
        return (items, worth);
    }

    /// <summary>What the player's running services of a kind add up to.</summary>
    public int Bonus(ServiceType kind) => Player.Services.Values.Where(s => s.ExpireTime >= now)
        .Sum(s => tables.Of<SERVICE_TABLE>().GetValueOrDefault(s.ServiceID) is { } row && row.n_TYPE == (int)kind ? row.n_TYPE_1 - (kind == ServiceType.ResearchAPIncrease ? 100 : 0) : 0);

    public int Level => Levels.OfPlayer(tables.Of<EXP_TABLE>(), Info.Exp)?.n_ID ?? 1;
    public int EnergyLimit => Levels.OfPlayer(tables.Of<EXP_TABLE>(), Info.Exp)?.n_STAMINA ?? 0;

    /// <summary>Lets the energy that has come back since the last look count.</summary>
    public void Rest()
    {
        NetPlayerInfo i = Info;
        (i.ActionPoint, long since) = Recovery.At(now, i.ActionPoint, i.ActionPointTimer, EnergyLimit, tables["AP_RECOVER_TIME"]);
        i.ActionPointTimer = (int)since;
        (i.EventActionPoint, since) = Recovery.At(now, i.EventActionPoint, i.EventActionPointTimer, tables["EP_MAX"], tables["EP_RECOVER_TIME"]);
        i.EventActionPointTimer = (int)since;
    }

    /// <summary>Adds energy. None is lost: not what came back before, and not what goes beyond the limits. What can wait until there is room is refused before it comes here.</summary>
    public void AddEnergy(int amount)
    {
        Rest();
        Info.ActionPoint += amount;
    }

    public void AddFestivalEnergy(int amount)
    {
        Rest();
        Info.EventActionPoint += amount;
    }

    /// <summary>Adds experience; a new level is a good rest, after which there is all the energy that comes back by itself.</summary>
    public void AddExp(int amount)
    {
        Rest();
        int level = Level;
        Info.Exp = (int)Math.Min((long)Info.Exp + amount, int.MaxValue);
        if (Level > level) Info.ActionPoint = Math.Max(Info.ActionPoint, EnergyLimit);
    }

    /// <summary>Gives a reward of any kind, and notes it for the list that the player sees. Energy isn't noted: clients see it rise.</summary>
    public void Give(NetRewardsEntity into, RewardType type, int id, int amount)
    {
        if (amount <= 0) return;
        if (type == RewardType.Item && (id == tables["ITEMID_AP"] || id == tables["ITEMID_EVENTAP"]))
        {
            if (id == tables["ITEMID_AP"]) AddEnergy(amount);
            else AddFestivalEnergy(amount);
            return;
        }
        // There is one chip of each kind: a second one comes as the parts that it would take.
        if (type == RewardType.Chip && Player.Chips.ContainsKey(id) && tables.Of<DISC_TABLE>()[id] is { n_UNLOCK_ID: not 0 } chip)
            (type, id, amount) = (RewardType.Item, chip.n_UNLOCK_ID, chip.n_UNLOCK_COUNT * amount);
        into.RewardList.Add(new() { RewardType = (sbyte)type, RewardID = id, Amount = amount });
        switch (type)
        {
            case RewardType.Item when id == tables["ITEMID_PLAYER_EXP"]: AddExp(amount); break;
            case RewardType.Item:
                into.ItemList.Add(Change(id, amount));
                // Festivals count their coins themselves, and name no item.
                MissionRules.Count(this, MissionCondition.GainItemAccumulated, amount, m => m.n_CONDITION_X == id);
                break;
            case RewardType.Character:
                into.CharacterList.Add(AddHero(id));
                into.CharacterSkillList.AddRange(Player.HeroSkills.Where(s => s.CharacterID == id));
                into.ItemList.AddRange(ProfileRules.Complete(this));
                break;
            case RewardType.Weapon:
                into.WeaponList.Add(AddWeapon(id));
                into.WeaponExpertList.AddRange(Practice(id));
                break;
            case RewardType.Chip: into.ChipList.Add(ChipRules.Add(this, id)); break;
            case RewardType.Card: for (int i = 0; i < amount; i++) into.CardList.Add(CardRules.Add(this, id)); break;
            case RewardType.Equipment: for (int i = 0; i < amount; i++) into.EquipmentList.Add(GearRules.Add(this, id)); break;
        }
    }

    /// <summary>Gives everything that a group of prizes holds; 0 is none.</summary>
    public void GiveGroup(NetRewardsEntity into, int group)
    {
        foreach ((RewardType type, int id, int amount) in Prizes(group)) Give(into, type, id, amount);
    }

    public IEnumerable<(RewardType, int, int)> Prizes(int group) => tables.Of<GACHA_TABLE>().Values.Where(g => g.n_GROUP == group && group > 0)
        .Select(prize => ((RewardType)prize.n_REWARD_TYPE, prize.n_REWARD_ID, Random.Shared.Next(prize.n_AMOUNT_MIN, prize.n_AMOUNT_MAX + 1)));

    /// <summary>Opens parcels. With more energy in them than there is room for they stay closed.</summary>
    public void OpenParcels(NetRewardsEntity into, ITEM_TABLE parcel, int amount)
    {
        Rest();
        if (IsTooMuch("ITEMID_AP", Info.ActionPoint, "MAX_AP") || IsTooMuch("ITEMID_EVENTAP", Info.EventActionPoint, "EP_MAX")) throw new Refusal(Code.PLAYER_CHARGE_AP_REACH_LIMIT);
        for (int i = 0; i < amount; i++) GiveGroup(into, (int)parcel.f_VALUE_X);

        bool IsTooMuch(string energy, int held, string limit) => Parcels.Overflow(tables.Of<GACHA_TABLE>().Values, parcel, tables[energy], amount, held, tables[limit]);
    }

    public NetCharacterInfo AddHero(int id)
    {
        if (Player.Heroes.TryGetValue(id, out NetCharacterInfo? known)) return known;
        Player.HeroSkills.AddRange([new() { CharacterID = id, Slot = 1, Level = 1 }, new() { CharacterID = id, Slot = 2, Level = 1 }]);
        return Player.Heroes[id] = new() { CharacterID = id, State = 1 };
    }

    public NetWeaponInfo AddWeapon(int id) => Player.Weapons.TryGetValue(id, out NetWeaponInfo? known) ? known : Player.Weapons[id] = new() { WeaponID = id };

    /// <summary>A weapon's practice: each kind has a record, from the first day on.</summary>
    public IEnumerable<NetWeaponExpertInfo> Practice(int weapon)
    {
        for (byte kind = 1; kind <= WeaponGrowth.Practices; kind++)
        {
            NetWeaponExpertInfo? record = Player.WeaponPractice.Find(e => e.WeaponID == weapon && e.ExpertType == kind);
            if (record is null) Player.WeaponPractice.Add(record = new() { WeaponID = weapon, ExpertType = kind });
            yield return record;
        }
    }

    /// <summary>The day, week or month around now or another time, as the server's wall clock counts them.</summary>
    public NetResetTimeInfo Period(ResetRule rule, long? at = null) => Period(rule, at ?? now, Zone, tables["CHANGEDAY_HOUR"]);

    private static NetResetTimeInfo Period(ResetRule rule, long at, int zone, int hour)
    {
        DateTime local = DateTimeOffset.FromUnixTimeSeconds(at).UtcDateTime.AddHours(zone - hour), start = rule switch
        {
            ResetRule.WeeklyReset => local.Date.AddDays(-(((int)local.DayOfWeek + 6) % 7)),
            ResetRule.MonthlyReset => new DateTime(local.Year, local.Month, 1),
            _ => local.Date,
        }, end = rule switch { ResetRule.WeeklyReset => start.AddDays(7), ResetRule.MonthlyReset => start.AddMonths(1), _ => start.AddDays(1) };
        return new() { PreResetTime = Unix(start), CurrentResetTime = Unix(end) };

        int Unix(DateTime time) => (int)new DateTimeOffset(time.AddHours(hour - zone), TimeSpan.Zero).ToUnixTimeSeconds();
    }

    /// <summary>Whether it is the time for something in the tables.</summary>
    public bool IsOpen(string begin, string end) => TableTexts.IsOpen(begin, end, now, Zone);

    /// <summary>Hours by which the server's wall clock is ahead of universal time. It knows no summer time.</summary>
    public static sbyte Zone { get; private set; } = Here;

    private static sbyte Here => (sbyte)TimeZoneInfo.Local.BaseUtcOffset.Hours;

    /// <summary>The wall clock goes by this machine's zone. After a journey it does so from the next week on: what somebody has done in the events of this one belongs to its hours.</summary>
    public static void SetZone(PlayerStore store, ServerTables tables, long now) =>
        Zone = store.KeepZone(Here, Period(ResetRule.WeeklyReset, now, Here, tables["CHANGEDAY_HOUR"]).PreResetTime);
}
