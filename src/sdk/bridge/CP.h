#pragma once
// Calls static Java methods by class and name. Each function is named after its result and its arguments.

#include <string>

namespace CP {

// ---- Methods with a result. If there is no such method, the result is "", false or -1.

std::string strArgVoid(const char* className, const char* method);
std::string strArgStr(const char* className, const char* method, const std::string& text);
bool boolArgStr(const char* className, const char* method, const std::string& text);
int intArgVoid(const char* className, const char* method);

// ---- Methods without a result.

void voidArgVoid(const char* className, const char* method);
void voidArgInt(const char* className, const char* method, int number);
void voidArgStr(const char* className, const char* method, const std::string& text);
void voidArgStrInt(const char* className, const char* method, const std::string& text, int number);
void voidArgStrStr(const char* className, const char* method, const std::string& first,
                   const std::string& second);
void voidArgStrStrInt(const char* className, const char* method, const std::string& first,
                      const std::string& second, int number);
void voidArgStrStrStr(const char* className, const char* method, const std::string& first,
                      const std::string& second, const std::string& third);

}  // namespace CP
