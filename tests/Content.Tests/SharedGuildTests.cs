namespace Varno.Content.Tests;

/// <summary>Two real games meet in a guild: one leads it, the other asks to come in, and leads it in the end.</summary>
public sealed class SharedGuildTests : ServedGame
{
    private const float Patience = 200;

    private readonly Guest?[] _games = new Guest?[2];

    private string Profile(int who) => $"{Folder}-{who}";

    /// <summary>Starts a game, or starts it anew.</summary>
    private void Come(int who)
    {
        _games[who]?.Dispose();
        _games[who] = new Guest(Servers.Address, Profile(who));
        Do(who, "see PlayerBtn within 200", "wait 2");
    }

    private void Do(int who, params ReadOnlySpan<string> lines)
    {
        foreach (string line in lines)
        {
            _games[who]!.Say(line);
            for (float left = Patience; _games[who]!.Now.Task != "idle"; left -= 1 / 60f)
            {
                Assert.True(left > 0, $"{line}: {_games[who]!.Said}");
                foreach (Guest? game in _games) game?.Frames(1);
                Frames();
            }
        }
    }

    [Fact]
    public void Whoever_leads_a_guild_takes_friends_in_and_leaves_it_to_them()
    {
        const int Leader = 0, Friend = 1, Crystals = 1000, Practice = 60_000;
        StartServers();
        for (int who = 0; who < _games.Length; who++)
        {
            Come(who);
            string token = _games[who]!.Now.State.Split(' ')[2];
            Servers.Give(token, RewardType.Item, 5, Practice);
            Servers.Give(token, RewardType.Item, 2, Crystals);
            Come(who);
            Do(who, "home", "click GuildBtn");
        }
        Do(Leader, "click FoundBtn", "see UI_GuildCreate", "click _inputGuildName", "type Round Table", "clicktext On request", "click SubmitBtn", "see UI_CommonConsumeMsg", "wait 1", "click YesBtn", "see UI_GuildMain", "wait 3");
        Do(Friend, "click FindBtn", "see UI_GuildJoin", "click _inputSearch", "type Round", "click _buttonSearch", "wait 2", "read Round Table", "clicktext Apply", "see UI_GuildApplyConfirm", "clicktext Send", "gone UI_GuildApplyConfirm");
        Do(Leader, "click LobbyBtn", "see UI_GuildLobby", "wait 1", "clicktext Applications", "wait 1", "clicktext Take in", "read Nobody is at the door");
        Do(Friend, "see UI_CommonMsg", "wait 1", "click btnYes", "see UI_GuildMain", "wait 3", "click LobbyBtn", "see UI_GuildLobby", "read Members: 2/10", "unread Guild rules");
        Do(Leader, "click LeaveBtn", "wait 1", "click btnYes", "gone UI_GuildLobby");
        Do(Friend, "read Guild rules", "read Members: 1/10");
    }

    public override void Dispose()
    {
        foreach (Guest? game in _games) game?.Dispose();
        base.Dispose();
        for (int who = 0; who < _games.Length; who++)
            if (Directory.Exists(Profile(who))) Directory.Delete(Profile(who), recursive: true);
    }
}
