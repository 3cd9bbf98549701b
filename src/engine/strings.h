// Small helpers for texts and for the numbers in them. None depends on the device's locale, and
// none throws on bad input.
#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A decimal number with an optional sign and surrounding blanks. Empty when the text holds anything
// else, or a number that does not fit.
std::optional<int> ParseInt(std::string_view text);
std::optional<std::int64_t> ParseInt64(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

// Keeps empty parts: "a__b" gives three, and "" gives one.
std::vector<std::string> Split(std::string_view text, char separator);
std::vector<std::string> SplitNonEmpty(std::string_view text, char separator);
// The whole numbers among the parts; other parts are skipped.
std::vector<int> SplitInts(std::string_view text, char separator);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);

std::string_view Trim(std::string_view text);
// Only the letters of ASCII change.
std::string ToLower(std::string_view text);
std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to);

// These two count the characters of UTF-8 text, not its bytes.
std::size_t CharacterCount(std::string_view text);
std::string FirstCharacters(std::string_view text, std::size_t count);

// 1234567 gives "1,234,567".
std::string WithThousandsSeparators(std::int64_t number);

// 0.5 gives 0, 1.5 and 2.5 give 2. Saturates at the limits of int.
int RoundHalfToEven(double value);

std::string EncodeBase64(std::string_view bytes);
// Empty unless the text is well-formed, padded Base64.
std::optional<std::string> DecodeBase64(std::string_view text);
