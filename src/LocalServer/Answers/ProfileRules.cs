namespace Varno.LocalServer;

/// <summary>How a player looks to others: the portrait, and the title beside the name.</summary>
internal sealed class ProfileRules : AnswerRules
{
    private const int FirstTitle = 1, ByMission = 2;

    public SetPortraitRes Answer(SetPortraitReq r, Call call)
    {
        if (call.Tables.Of<ITEM_TABLE>().GetValueOrDefault(r.PortraitItemID) is not { n_TYPE: (int)ItemType.Portrait } || call.Count(r.PortraitItemID) == 0) throw new Refusal(Code.SYSTEM_DIRTY_BLOCKED);
        call.Info.PortraitID = r.PortraitItemID;
        return new() { PlayerInfo = call.Info };
    }

    /// <summary>The request names the title, not the item that brings it; 0 takes it off.</summary>
    public SetTitleRes Answer(SetTitleReq r, Call call)
    {
        if (r.TitleItemID != 0 && (Title(r.TitleItemID, call) is not { } title || call.Count(title.n_GET_VALUE1) == 0)) throw new Refusal(Code.SYSTEM_DIRTY_BLOCKED);
        call.Info.TitleID = r.TitleItemID;
        return new() { PlayerInfo = call.Info };
    }

    private static CUSTOMIZE_TABLE? Title(int id, Call call) => call.Tables.Of<CUSTOMIZE_TABLE>().GetValueOrDefault(id);

    /// <summary>Gives what comes by itself, once: a portrait with each hero, and the first title with the workshop.</summary>
    public static List<NetItemInfo> Complete(Call call)
    {
        List<int> due = [.. from item in call.Tables.Of<ITEM_TABLE>().Values
                            where item.n_TYPE == (int)ItemType.Portrait && (int)item.f_VALUE_X != ByMission && call.Player.Heroes.ContainsKey((int)item.f_VALUE_Y)
                            select item.n_ID];
        if (Title(FirstTitle, call) is { } first) due.Add(first.n_GET_VALUE1);
        return [.. due.Where(item => call.Count(item) == 0).Select(item => call.Change(item, 1))];
    }
}
