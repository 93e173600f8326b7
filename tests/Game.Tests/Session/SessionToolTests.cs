using System.Text.Json.Serialization;
using Varno.Game.Account;
using Varno.Game.Guild;

namespace Varno.Game.Tests;

/// <summary>Small tools of the session.</summary>
public sealed class SessionToolTests : ServedGame
{
    private sealed class Edge
    {
        [JsonConverter(typeof(FloatConverter))] public float At;
    }

    [Theory]
    [InlineData(1.23456f, "\"1.235\"")]
    [InlineData(2.5f, "\"2.5\"")]
    [InlineData(-1.5f, "\"-1.5\"")]
    [InlineData(2.0004f, "2")]
    [InlineData(0.0004f, "0")]
    [InlineData(1.0005f, "\"1.001\"")]
    public void Stage_numbers_are_short_and_can_be_read_back(float value, string written)
    {
        string text = JsonHelper.Serialize(new Edge { At = value });
        Assert.Equal($$"""{"At":{{written}}}""", text);
        Assert.Equal(value, JsonHelper.Deserialize<Edge>(text)!.At, 0.0006);
    }

    [Fact]
    public void The_region_comes_from_the_country_and_from_the_usual_area_when_nobody_knows()
    {
        Start();
        using var services = new FaultyServer("");
        (ServerConfig.AddressService, ServerConfig.CountryService) = (services.Address + "/x/address", services.Address + "/x/country");
        foreach ((string answer, LocateManager.LocaleTarget target, string area) in new[]
        {
            ("1;JP;JPN;Japan", LocateManager.LocaleTarget.BelongPVPRegion, "JP"), ("1;JP;JPN;Japan", LocateManager.LocaleTarget.BelongAccountRegion, "TW"),
            ("1;XX;XXX;Nowhere", LocateManager.LocaleTarget.BelongPVPRegion, "TW"), ("JP", LocateManager.LocaleTarget.BelongPVPRegion, "TW"),
        })
        {
            services.Files["country"] = System.Text.Encoding.ASCII.GetBytes(answer);
            LocateManager here = new SceneObject("here").Add<LocateManager>();
            Assert.Equal(area, Ask<object?>(done => here.FindLocate(found => done(found), target)) is AREA_TABLE row ? row.s_CODE : null);
        }

        Save.Locate = "DE";
        Assert.Equal("DE", (Ask<object?>(done => LocateManager.Instance.FindLocate(found => done(found), LocateManager.LocaleTarget.BelongAccountRegion)) as AREA_TABLE)?.s_CODE);

        LocateManager lost = new SceneObject("lost").Add<LocateManager>();
        lost.UpdatePublicIPAddress(_ => Assert.Fail("there is no answer yet"));
        Frames(30);
        services.Files["address"] = "203.0.113.7"u8.ToArray();
        Assert.Equal("203.0.113.7", Ask<object?>(done => lost.UpdatePublicIPAddress(found => done(found))));
        Assert.Equal("203.0.113.7", lost.GetPublicIPAddress());
    }

    [Fact]
    public void A_player_without_a_guild_hears_so_and_finds_those_of_the_neighbours()
    {
        Start();
        Login();
        Assert.False(GuildSystem.Instance.HasGuild);
        Assert.Equal((int)Code.GUILD_GET_INFO_SUCCESS, Ask(new GuildGetGuildInfoReq()).Code);
        // Whatever a game says of its player's strength, the guild that wants more comes last.
        GuildSearchGuildRes all = Ask(new GuildSearchGuildReq { TotalPower = int.MaxValue });
        Assert.Equal((4, 4, (int)GuildApplyType.Free), (all.TotalCount, all.GuildInfoList.Count, all.GuildInfoList[0].ApplyType));
        Assert.Equal([0, 0], all.GuildInfoList.Take(2).Select(guild => guild.PowerDemand));
        Assert.Equal("Slow Kettle", Assert.Single(Ask(new GuildSearchGuildReq { SearchName = " kettle" }).GuildInfoList).GuildName);
        Assert.Empty(Ask(new GuildSearchGuildReq { Offset = 4 }).GuildInfoList);
        // Whoever chooses another language reads their names in that one, without a new login.
        LocalizationScriptableObject.Instance.m_Language = Language.GER;
        Assert.Equal("Ersatzdeckel", Ask(new GuildSearchGuildReq()).GuildInfoList[0].GuildName);
        Assert.Empty(Ask(new GuildGetInviteGuildListReq()).InviteGuildInfoList);
        AssertRefused(new RetrieveWantedInfoReq());
    }
}
